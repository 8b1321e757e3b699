#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/describe.h"

namespace Orvale {

enum class EventID : int;

// Which rewards of a tier the player has claimed.
struct ClaimedPair {
    DESCRIBED_RECORD()
    bool Item1 = false;  // the free reward
    bool Item2 = false;  // the reward for players who have bought the pass
};

// How far the player is in the present season of a pass. Times are ticks of the server's clock.
class UserPassData {
    DESCRIBED_RECORD()
public:
    bool HasPass() const { return passPremium_Type != 0; }
    bool HasPremiumPlus() const;
    // How many cards the player gets for a reward of `card` cards. It grows with `startSeasonGachaBoxLevel`.
    int GetMultipliedCardCount(int card) const;

    int eventId = 0;           // always 0 in new seasons
    int seasonId = 0;          // counts from 1; 0 before the first season
    int passTier = 1;          // the tier that the player has reached
    int passPremium_Type = 0;  // a PassPremiumType
    // The experience since the player reached the present tier. After the last tier it pays for a reward that
    // can be claimed several times, and `lastRewardClaimedCount` counts these claims.
    int currentEXP = 0;
    int lastRewardClaimedCount = 0;
    double durationTime = 0, interValTime = 0;  // the days of a season, and of the pause after the season
    std::string startTime, endTime;             // older saves have these texts in place of the ticks
    // The season's start and end. The raid pass has the start and end of its whole calendar here.
    std::int64_t startTimeInTick = 0, endTimeInTick = 0;
    std::vector<ClaimedPair> list_ClaimedReward;  // by tier
    bool hasOpenedPass = false;         // whether the player has opened the pass's screen in this season
    std::int64_t lastTimeOpenPass = 0;  // the last visit to that screen that was reported to analytics
    bool doneLogEnd = false;            // whether the season's end has been reported to analytics
    int startSeasonGachaBoxLevel = 0;   // the level of the player's card boxes when the season began

    // ---- For SeasonsAside, which keeps seasons that a wrong clock has ended
    // Whether the player left the season before its end, because the clock was set back to an earlier season.
    bool isCutShort = false;
    // If the season goes on because the clock was set back: its passPremium_Type at that moment. Otherwise 0.
    int premiumBefore = 0;

protected:
    void BeginSeason(EventID pass, int season);  // resets the player's progress, but sets no dates
    void Climb(EventID pass, int exp);           // adds experience, and reaches one more tier at most
};

}  // namespace Orvale
