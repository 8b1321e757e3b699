#pragma once

#include <functional>
#include <string>

#include "engine/services/store.h"
#include "shop/purchase_rewards.h"
#include "shop/store_orders.h"

namespace Orvale {

// Begins every purchase with real money, and shows the player messages about it until it has ended. Only one
// purchase runs at a time. docs/shop.md describes all steps from the payment to the goods.
class PaymentController {
public:
    // This id stands for no product. A "purchase" of it asks the store for everything that the player has
    // bought before, for example on another device.
    static constexpr const char* RESTORE_PURCHASE_SKU = "restorepurchase";
    // The `purchaseId` of the pack in the shop with which the player restores his purchases.
    static constexpr int RESTORE_PURCHASE_ID = -100;

    // Begins the purchase of a product. Does nothing while another purchase runs, or if ConfigSKU lacks the
    // product. `price` is ignored, because the store knows its prices. `onSuccess` runs once when the player
    // has his goods. It may show the goods, but must not give him anything. `space` says where he can receive
    // the goods.
    static void purchaseItemClick(const std::string& sku, float price = 0,
                                  std::function<void()> onSuccess = {},
                                  SpaceCondition space = SpaceCondition::None);
    static bool isWaitingPurchasePopup();  // whether a purchase runs

    // Gives the player a product's goods and takes no payment. Orders that are paid, mails, gift codes and
    // developers' commands use this. Call it within a Trade, which saves the goods.
    static PurchaseRewards ApplyPurchase(const std::string& sku);
    static PurchaseRewards LastRewardResult();  // what the last ApplyPurchase gave

    // Shows the text with this number as soon as the player is on the map or in a battle. A message that
    // still waits is replaced.
    static void ShowResult(int text);

    // ---- How a purchase goes on. IAPManager and StoreOrders call these functions.
    // Whether the running purchase is for this product. While earlier purchases are restored, this is true
    // for every product.
    static bool IsWaitingFor(std::string_view sku);
    static void OnGranted(const std::string& sku);   // the player has the goods
    static void OnLeftOpen(const std::string& sku);  // the store has the order, but the player pays later
    // The store reports that the purchase failed. Sometimes the paid order follows nevertheless.
    static void OnRefused(const std::string& sku, engine::PurchaseFailure reason);
    static void Fail(int text);  // ends the purchase with this message
};

}  // namespace Orvale
