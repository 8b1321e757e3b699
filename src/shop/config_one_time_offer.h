#pragma once

#include <string>
#include <vector>

#include "engine/scene/asset.h"

namespace Orvale {

struct ConfigOneTimeOfferRecord {
    DESCRIBED_RECORD()
    std::string Sku;
    float Price = 0;    // in dollars
    int PackValue = 0;  // cash, which grows with the player's missions
};

// A flash sale of cash for those who have bought something before: when it comes, and its two packs for each
// price that players are used to.
class ConfigOneTimeOffer : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    int MissionUnlock = 5;
    int SessionTrigger = 2;                     // of the day
    int BattleTrigger = 1;                      // battles in that session
    std::string PurchaseMileStone = "5|10|20";  // the bounds between those prices: one less than packs
    std::vector<ConfigOneTimeOfferRecord> Pack1;
    std::vector<ConfigOneTimeOfferRecord> Pack2;
};

}  // namespace Orvale
