#pragma once

#include <string>
#include <vector>

#include "config/tables/shop/config_promotion_packs.h"
#include "engine/data/date_time.h"

namespace Orvale {

// A promotion pack that the player has unlocked. The numbers are copied from ConfigPromotionPacks at that
// moment.
struct PromoPacksData {
    DESCRIBED_RECORD()
    std::string sku;
    int purchaseId = 0;
    bool limitShow = false;  // whether the only popup for this pack has been shown
    int priorityPopUp = 0, orderInShop = 0, pacingMission = 0;
    engine::DateTime date_EndPromo = {};  // by the device's clock; DateTime() for a pack without an end
    bool waitPacingMission = false;  // the pack is not offered until the player has played enough missions
    // Stored for each player, as some packs contain a gun that was chosen for him.
    std::vector<ConfigPromotionPacksItemsRecord> items = {};

    bool IsLive() const;
};

}  // namespace Orvale
