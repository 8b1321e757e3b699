#pragma once

#include <string>
#include <string_view>

#include "shop/store_orders.h"

namespace Orvale {

// What the store sells, what it costs this player, and asking the store for it. Products are those of
// ConfigSKU.
class IAPManager {
public:
    static void InitSDKPurchase();  // connects as soon as purchases can be saved: from the second win on
    static bool IsInitialized();    // products and orders have come
    // The end of the purchase reaches PaymentController.
    static void BuyProductID(const std::string& sku, SpaceCondition space);

    // ---- The store's prices. Until it has told them, and for what it doesn't sell, they are as given.
    static std::string GetLocalizedPrice(int purchaseId, std::string_view missing);
    static double GetLocalizedPricingDecimal(int purchaseId, double missing);
    // Without `isRealPrice` it only borrows the currency, as a price that is struck out does.
    static std::string GetLocalizedPricingSymbolAfter(std::string_view sku, float price, bool isRealPrice);
    static std::string GetLocalizedRealPrice(std::string_view sku);  // else in cents, from the tables
    static std::string GetCurrencyCode(std::string_view sku);
    static int GetLocalPricingWithMinorUnit(std::string_view sku, int missing);  // in the smallest coins

    // ---- The tables' prices, in dollars; 0 when nobody knows
    static float GetSKUPrice(std::string_view sku);
    static float GetAveragePriceOfTheLast3SKU();  // of his first three purchases, as prices of offers go by
};

}  // namespace Orvale
