#pragma once

#include <string>

#include "shop/purchase_rewards.h"

namespace Orvale {

struct ConfigPromotionPacksRecord;

// Gives the player the things in a promotion pack. Instead of guns and skins that he already owns he gets
// gold and cash. Card boxes open one after another, as soon as the player is on the map.
class PackContents {
public:
    static PurchaseRewards Give(const std::string& sku);  // call this inside a Trade, which saves everything
    // Returns false if the offer has ended, or if the player has too little gold. The shop opens in the
    // second case.
    static bool BuyForGold(const ConfigPromotionPacksRecord& pack);
};

}  // namespace Orvale
