#pragma once

#include <string>
#include <vector>

namespace Orvale {

enum class PurchaseRewardType { Cash, Gold, Weapon, WeaponSkin, Card, Box, Other };

// What a purchase has given, for whoever shows it. Cards and boxes open by themselves, and so does what Other
// stands for.
struct PurchaseRewardResult {
    PurchaseRewardType Type = PurchaseRewardType::Other;
    int Value = 0;
    std::string Id = {};  // of a gun or a skin: "AK47", "AK47_2"
};
using PurchaseRewards = std::vector<PurchaseRewardResult>;

}  // namespace Orvale
