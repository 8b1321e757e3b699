#pragma once

#include <string>
#include <vector>

#include "engine/scene/asset.h"

namespace Orvale {

// One pack of the flash sale.
struct ConfigOneTimeOfferRecord {
    DESCRIBED_RECORD()
    std::string Sku;    // the product's id in the store
    float Price = 0;    // in dollars
    int PackValue = 0;  // cash; a player who has won more missions gets more than this amount
};

// The settings of the flash sale, which offers two packs of cash to players who have bought something before.
// A player who usually pays more gets more expensive packs.
class ConfigOneTimeOffer : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    // The sale comes when all three of these conditions are met. A session is one run of the game.
    int MissionUnlock = 5;   // the player has won this mission
    int SessionTrigger = 2;  // the player is in this session of the day, here the second one
    int BattleTrigger = 1;   // the player has fought at least this many battles in the session
    // The average price of a player's first three purchases, in dollars, decides his price level: up to 5, up
    // to 10, up to 20, or above. So there is one level more than numbers here.
    std::string PurchaseMileStone = "5|10|20";
    std::vector<ConfigOneTimeOfferRecord> Pack1;  // the first pack, for each price level
    std::vector<ConfigOneTimeOfferRecord> Pack2;  // the second pack, for each price level
};

}  // namespace Orvale
