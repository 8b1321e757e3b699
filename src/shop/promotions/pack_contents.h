#pragma once

#include <string>

#include "shop/purchase_rewards.h"

namespace Orvale {

struct ConfigPromotionPacksRecord;

// What a promotion pack gives, whoever pays for it: the items that its page shows, and its booking. Guns and
// skins that the player has become money; boxes are owed, and open one after another.
class PackContents {
public:
    static PurchaseRewards Give(const std::string& sku);  // within a trade
    // False when he is short of it, which opens the bank, or when the offer is over.
    static bool BuyForGold(const ConfigPromotionPacksRecord& pack);
};

}  // namespace Orvale
