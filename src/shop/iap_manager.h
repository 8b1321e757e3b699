#pragma once

#include <string>
#include <string_view>

#include "shop/store_orders.h"

namespace Orvale {

// Connects the game to the store that takes real money, asks it to sell a product, and knows all prices. The
// products are the rows of ConfigSKU.
class IAPManager {
public:
    static void InitSDKPurchase();  // connects when purchases can be saved: after the second victory
    static bool IsInitialized();    // the store has sent its products and the player's orders
    // Begins a purchase. PaymentController is told how it ends. `space` says where the player can receive the
    // goods.
    static void BuyProductID(const std::string& sku, SpaceCondition space);

    // ---- The store's prices, in the player's currency. The store has no price while it is not connected,
    // and for products that it doesn't sell.
    // Without such a price, these two functions return `missing`. The first one writes "$ " before it.
    static std::string GetLocalizedPrice(int purchaseId, std::string_view missing);
    static double GetLocalizedPricingDecimal(int purchaseId, double missing);
    // A price with its currency, such as "$4.99" or "4.99 €". With `isRealPrice` it is the store's price or,
    // if the store has none, `price` in dollars. Without `isRealPrice` it is `price` with the store's
    // currency, for struck-out prices. In spite of the function's name, the currency can also come first.
    static std::string GetLocalizedPricingSymbolAfter(std::string_view sku, float price, bool isRealPrice);
    // For analytics: "4.99". If the store has no price, the result is the table's price in cents: "499".
    static std::string GetLocalizedRealPrice(std::string_view sku);
    static std::string GetCurrencyCode(std::string_view sku);  // "USD" if the store has no price
    // The price in the smallest coins of the currency, such as cents; `missing` if the store has no price.
    static int GetLocalPricingWithMinorUnit(std::string_view sku, int missing);

    // ---- The prices in the game's tables, in dollars
    // 0 for products that are neither a pack, gold, cash nor boxes, such as the growth fund.
    static float GetSKUPrice(std::string_view sku);
    // In spite of its name, this is the average price of the player's first three purchases, or 0 without
    // any. The prices of some offers depend on it.
    static float GetAveragePriceOfTheLast3SKU();
};

}  // namespace Orvale
