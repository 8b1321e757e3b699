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
    std::string sku;     // the pack's id
    int purchaseId = 0;  // a row of ConfigSKU; -1 for a pack that costs gold
    bool limitShow =
        false;  // whether popups leave this pack out, as its only one has been shown or none is needed
    // The pack with the lowest number comes first, among the popups and in the shop. After `pacingMission`
    // battles the pack's popup is shown again.
    int priorityPopUp = 0, orderInShop = 0, pacingMission = 0;
    engine::DateTime date_EndPromo = {};  // by the device's clock; DateTime() for a pack without an end
    // Whether a popup has shown the full piggy bank. The next such popup waits for `pacingMission` battles.
    bool waitPacingMission = false;
    // Stored for each player, as some packs contain a gun that was chosen for him.
    std::vector<ConfigPromotionPacksItemsRecord> items = {};

    bool IsLive() const;
};

}  // namespace Orvale
