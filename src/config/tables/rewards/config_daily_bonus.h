#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct DailyBonusConfig {
    DESCRIBED_RECORD()
    int day = 0;   // from 1
    int type = 0;  // 0: cash, 1: gold
    std::string icon;
    int num = 0;  // the amount; players who earn more in missions get more cash than this
};

// The daily gifts. After the last day, they begin again with the first one.
class ConfigDailyBonus : public VAzaveziru::GConfigDataTable<DailyBonusConfig> {
public:
    DailyBonusConfig* GetConfigByDay(int day) const { return FindRecordByIndex("day", day); }
    int GetTotalGift() const { return count(); }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
