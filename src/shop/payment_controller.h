#pragma once

#include <functional>
#include <string>

#include "engine/services/store.h"
#include "shop/purchase_rewards.h"
#include "shop/store_orders.h"

namespace Orvale {

// Where every purchase with real money begins, and what the player reads until it has ended. docs/shop.md
// tells its whole way.
class PaymentController {
public:
    // Asks for what he has bought before.
    static constexpr const char* RESTORE_PURCHASE_SKU = "restorepurchase";
    static constexpr int RESTORE_PURCHASE_ID = -100;

    // Nothing happens while another purchase is under way, and for what the store doesn't sell. `onSuccess`
    // runs once, when the player has his goods: it shows them, and must not grant anything.
    static void purchaseItemClick(const std::string& sku, float price = 0,
                                  std::function<void()> onSuccess = {},
                                  SpaceCondition space = SpaceCondition::None);
    static bool isWaitingPurchasePopup();  // a purchase is under way

    // Gives a product's goods without payment: for mails, codes and developers. Call it within a trade.
    static PurchaseRewards ApplyPurchase(const std::string& sku);
    static PurchaseRewards LastRewardResult();

    static void ShowResult(int text);  // once there is a map or a battle to show it on; the last one counts

    // ---- What the store says
    static bool IsWaitingFor(std::string_view sku);
    static void OnGranted(const std::string& sku);
    static void OnLeftOpen(const std::string& sku);  // it will be paid later
    static void OnRefused(const std::string& sku, engine::PurchaseFailure reason);
    static void Fail(int text);
};

}  // namespace Orvale
