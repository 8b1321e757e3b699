#pragma once

#include <cstdint>
#include <optional>

#include "config/tables/rewards/config_lucky_mission_gift.h"
#include "game/save/stored_value.h"
#include "terms/segment_id.h"

namespace Orvale {

// What the ad on screen is going to pay. It is written before the ad shows and struck in the step that pays,
// so whoever loses the game in between is offered it on the next map.
struct AdPromise {
    SEGMENT_ID placement = SEGMENT_ID::INTERSTITIAL;
    eTypeLuckyGift kind = eTypeLuckyGift::None;
    int value = 0;  // an amount, or the id of a box or of a rarity

    // Each space has a place of its own, so that an ad here leaves alone what is owed there. Nothing when no
    // feature pays for the placement that is stored.
    static std::optional<AdPromise> Stored(Space space = Space::Current);
    void Store() const;  // lasts at once
    void Forget() const;
    static void MoveOldToItsSpace();  // older versions had one place for both spaces

    // By the feature's own operations, as the ad itself would have paid it.
    void Pay() const;
    void Offer() const;
};

}  // namespace Orvale
