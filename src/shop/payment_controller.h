#pragma once

#include <functional>
#include <string>
#include <vector>

namespace Orvale {

enum class PurchaseRewardType { Cash, Gold, Weapon, WeaponSkin, Card, Box, Other };

struct PurchaseRewardResult {
    PurchaseRewardType Type = PurchaseRewardType::Other;
    int Value = 0;
    std::string Id;  // of a gun or a skin: "AK47", "AK47_2"
};

// Purchases with real money. Nothing is sold yet.
class PaymentController {
public:
    static bool isWaitingPurchasePopup() { return false; }  // a purchase is under way
    static std::vector<PurchaseRewardResult> LastRewardResult() { return {}; }
    static void purchaseItemClick(const std::string& sku, float price,
                                  std::function<void()> onSuccess);  // says so
    static void ApplyPurchase(const std::string& sku);  // without payment; no product is known yet
};

}  // namespace Orvale
