#pragma once

#include <string>
#include <vector>

namespace Orvale {

enum class PurchaseRewardType { Cash, Gold, Weapon, WeaponSkin, Card, Box, Other };

// One thing that a purchase has given the player, so that the game can show it to him. Only cash, gold, guns
// and skins are shown in this way. All other rewards open a screen of their own.
struct PurchaseRewardResult {
    PurchaseRewardType Type = PurchaseRewardType::Other;
    int Value = 0;        // the amount of cash or gold
    std::string Id = {};  // the name of a gun or a skin, such as "AK47" or "AK47_2"
};
using PurchaseRewards = std::vector<PurchaseRewardResult>;

}  // namespace Orvale
