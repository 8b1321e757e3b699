#pragma once

#include <cstdint>
#include <optional>

#include "config/tables/rewards/config_lucky_mission_gift.h"
#include "game/save/stored_value.h"
#include "terms/segment_id.h"

namespace Orvale {

// The reward that an ad promises to the player. The promise is stored before the ad shows, and deleted when
// the reward is paid. So if the game closes during the ad, the player gets his reward on his next visit to
// the map.
struct AdPromise {
    // The place in the game for which the ad is shown. AdVideoManager sets it when the ad begins.
    SEGMENT_ID placement = SEGMENT_ID::INTERSTITIAL;
    eTypeLuckyGift kind = eTypeLuckyGift::None;
    // For money the amount, for a box its id, and for cards their rarity (0 to 3). Other kinds ignore it.
    int value = 0;

    // The promise in the settings store, if there is one that the game can still pay. The short-time event is
    // a second game with possessions of its own (a `Space`), so each of the two games has its own promise.
    static std::optional<AdPromise> Stored(Space space = Space::Current);
    void Store() const;   // also writes the settings store to the disk
    void Forget() const;  // deletes the stored promise
    // Older versions stored the promises of the short-time event together with the others.
    static void MoveOldToItsSpace();

    void Pay() const;    // gives the player the same reward that he would have got after the ad
    void Offer() const;  // tells the player about the reward, and pays when he closes the message
};

}  // namespace Orvale
