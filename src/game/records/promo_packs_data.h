#pragma once

#include <string>
#include <vector>

#include "config/tables/shop/config_promotion_packs.h"
#include "engine/data/date_time.h"

namespace Orvale {

// A promotion pack that the player has unlocked. The numbers are its table's, as they were then.
struct PromoPacksData {
    DESCRIBED_RECORD()
    std::string sku;
    int purchaseId = 0;
    bool limitShow = false;  // its one popup has been shown
    int priorityPopUp = 0, orderInShop = 0, pacingMission = 0;
    engine::DateTime date_EndPromo = {};  // by the device's clock; the earliest date: never
    bool waitPacingMission = false;       // it rests until enough missions have passed
    // The player's own: some packs hold a gun chosen for him.
    std::vector<ConfigPromotionPacksItemsRecord> items = {};

    bool IsLive() const;
};

}  // namespace Orvale
