#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct DailyBonusConfig {
    DESCRIBED_RECORD()
    int day = 0;   // of login
    int type = 0;  // of reward
    std::string icon;
    int num = 0;
};

// What players get for coming back, day by day.
class ConfigDailyBonus : public VAzaveziru::GConfigDataTable<DailyBonusConfig> {
public:
    DailyBonusConfig* GetConfigByDay(int day) const { return FindRecordByIndex("day", day); }
    int GetTotalGift() const { return count(); }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
