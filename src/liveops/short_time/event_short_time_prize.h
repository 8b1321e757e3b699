#pragma once

#include "meta/boxes/owed_prizes.h"

namespace Orvale {

struct ConfigESTLeaderboardRecord;
struct ConfigEventShortTimeMilestoneRecord;
enum class EventShortTimeRewardType : int;

// During the short-time event, the player has a second game (EventShortTimeController). These are the rewards
// that he gets in his normal game for the milestones and for his rank in the short-time event. If he has won
// more missions in the normal game, he gets more cash. For milestones, the game counts the missions that he
// has won by now; for a rank, those that he had won when he first entered the event.
struct EventShortTimePrize {
    static Prize Of(const ConfigEventShortTimeMilestoneRecord& milestone);
    // Pays a milestone's reward and marks it as collected. Both happen in one trade, so neither can happen
    // alone. `from` is the place on the screen from which the reward flies to the top bar.
    static void PayMilestone(int index, engine::Vec3 from);
    // Leaves out tickets, because the leaderboard has no way to pay them.
    static std::vector<Prize> Of(const ConfigESTLeaderboardRecord& rank);

    // The factor for rewards of cash, by the missions that the player has won now, or had won when he first
    // entered the event. If the second factor was not stored, the first applies.
    static float CashMultiplierNow();
    static float CashMultiplierBeginEvent();
    static void SetCashMultiplierBeginEvent(float multiplier);
};

}  // namespace Orvale
