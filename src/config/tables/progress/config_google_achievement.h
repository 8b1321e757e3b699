#pragma once

#include "config/config_data_table.h"
#include "terms/achievement_type.h"

namespace Orvale {

struct ConfigGoogleAchievementRecord {
    DESCRIBED_RECORD()
    std::string ID;  // at the platform's games service
    std::string strAchievementName;
    std::string strAchievementType;
    int TriggerValue = 0;  // the count that completes it

    Orvale::AchievementName AchievementName = Orvale::AchievementName::FirstSpin;  // also for an unknown name
    Orvale::AchievementType AchievementType = Orvale::AchievementType::Unlock;
    void ParseData();
};

class ConfigGoogleAchievement : public VAzaveziru::GConfigDataTable<ConfigGoogleAchievementRecord> {
public:
    ConfigGoogleAchievementRecord* GetConfigByAchievementType(AchievementName name) const;

private:
    void OnDataLoaded() override { ParseRecords(); }
};

}  // namespace Orvale
