#pragma once

#include <cstdint>
#include <optional>

#include "config/tables/rewards/config_lucky_mission_gift.h"
#include "terms/segment_id.h"

namespace Orvale {

// What the ad on screen is going to pay. It is written before the ad shows and struck in the step that pays,
// so whoever loses the game in between is offered it on the next map.
struct AdPromise {
    SEGMENT_ID placement = SEGMENT_ID::INTERSTITIAL;
    eTypeLuckyGift kind = eTypeLuckyGift::None;
    int value = 0;  // an amount, or the id of a box or of a rarity

    static std::optional<AdPromise> Stored();
    void Store() const;  // lasts at once
    static void Strike();

    // By the feature's own operations, as the ad itself would have paid it.
    void Pay() const;
    bool CanBeOffered() const;  // in the current space, and of a kind that a feature knows
    void Offer() const;
};

}  // namespace Orvale
