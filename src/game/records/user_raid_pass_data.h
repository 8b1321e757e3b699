#pragma once

#include "game/records/user_pass_data.h"

class QueryEventResponse;

namespace Orvale {

// The pass that raids feed. The calendar schedules its seasons, each with a pause after it.
class UserRaidPassData : public UserPassData {
    DESCRIBED_RECORD(UserPassData)
public:
    void CheckDataEvent(const QueryEventResponse& schedule);  // begins the season that is due
    void IncreaseEXP(int exp = 1);                            // a raid; nothing happens between two seasons
    void SaveDataPass() const;
    std::int64_t SeasonEnd() const;
    void PayForNext(int premium);  // between two seasons

    int nextSeasonPremium_Type = 0;
    int nextSeasonPremium_Season = 0;  // which that is for; 0: whichever begins next
    bool done_CheckDataEvent = false;  // in this run the season has been compared with the calendar

private:
    void ChangeSeason(int season, bool isSameCalendar);
};

}  // namespace Orvale
