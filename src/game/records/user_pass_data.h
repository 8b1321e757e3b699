#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/describe.h"

namespace Orvale {

enum class EventID : int;

// What has been claimed of a tier.
struct ClaimedPair {
    DESCRIBED_RECORD()
    bool Item1 = false, Item2 = false;  // what everybody gets, and what comes with the pass
};

// How far the player is in the present season of a pass. Moments are ticks of the server's clock.
class UserPassData {
    DESCRIBED_RECORD()
public:
    bool HasPass() const { return passPremium_Type != 0; }
    bool HasPremiumPlus() const;
    int GetMultipliedCardCount(int card) const;  // cards grow with the level that his boxes had as it began

    int eventId = 0;
    int seasonId = 0;  // from 1; 0 before the first
    int passTier = 1;
    int passPremium_Type = 0;                   // a PassPremiumType
    int currentEXP = 0;                         // towards the next tier; beyond the last one it adds up
    int lastRewardClaimedCount = 0;             // of the reward that comes again and again then
    double durationTime = 0, interValTime = 0;  // days of a season, and of the pause after it
    std::string startTime, endTime;             // older saves have texts
    std::int64_t startTimeInTick = 0, endTimeInTick = 0;
    std::vector<ClaimedPair> list_ClaimedReward;  // by tier
    bool hasOpenedPass = false;                   // its screen, in this season
    std::int64_t lastTimeOpenPass = 0;
    bool doneLogEnd = false;  // the season's end has been reported
    int startSeasonGachaBoxLevel = 0;

    // See SeasonsAside.
    bool isCutShort = false;
    int premiumBefore = 0;  // what had been bought when the clock went back to this season

protected:
    void BeginSeason(EventID pass, int season);
    void Climb(EventID pass, int exp);  // by one tier at most
};

}  // namespace Orvale
