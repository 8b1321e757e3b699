#pragma once

#include "game/records/user_pass_data.h"

class QueryEventResponse;

namespace Orvale {

// The player's record of the raid pass, which gets experience from raids. The calendar of events says when
// its seasons begin. There is a pause after each season.
class UserRaidPassData : public UserPassData {
    DESCRIBED_RECORD(UserPassData)
public:
    void CheckDataEvent(const QueryEventResponse& schedule);  // changes to the season of the present day
    void IncreaseEXP(int exp = 1);                            // doesn't save; does nothing during a pause
    void SaveDataPass() const;
    std::int64_t SeasonEnd() const;  // ticks; the pause begins then
    void PayForNext(int premium);    // the player buys a pass, a PassPremiumType, during a pause

    // The pass that the player has bought during a pause, and its season. Season 0 stands for whichever
    // begins next.
    int nextSeasonPremium_Type = 0;
    int nextSeasonPremium_Season = 0;
    bool done_CheckDataEvent = false;  // whether CheckDataEvent has run in this process

private:
    void ChangeSeason(int season, bool isSameCalendar);
};

}  // namespace Orvale
