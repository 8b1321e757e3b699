#pragma once

#include "meta/boxes/owed_prizes.h"

namespace Orvale {

struct ConfigESTLeaderboardRecord;
struct ConfigEventShortTimeMilestoneRecord;
enum class EventShortTimeRewardType : int;

// What the short-time event pays into the normal game, for milestones and for a rank. Cash grows with the
// missions that the player has won there: by now for a milestone, by the event's beginning for a rank.
struct EventShortTimePrize {
    static Prize Of(const ConfigEventShortTimeMilestoneRecord& milestone);
    static void PayMilestone(int index, engine::Vec3 from);  // and counts it as collected, in one trade
    static std::vector<Prize> Of(const ConfigESTLeaderboardRecord& rank);  // tickets are no prizes of ranks

    static float CashMultiplierNow();
    static float CashMultiplierBeginEvent();
    static void SetCashMultiplierBeginEvent(float multiplier);
};

}  // namespace Orvale
