#pragma once

#include "config/config_data_table.h"
#include "terms/achievement_type.h"

namespace Orvale {

struct ConfigGoogleAchievementRecord {
    DESCRIBED_RECORD()
    std::string ID;  // the achievement's id at the platform's games service
    std::string strAchievementName;
    std::string strAchievementType;
    // How many points, such as spins or kills, make a step. Achievements of the type Unlock have one step.
    int TriggerValue = 0;

    // ParseData converts these from the two texts. An unknown text gives the default that stands here.
    Orvale::AchievementName AchievementName = Orvale::AchievementName::FirstSpin;
    Orvale::AchievementType AchievementType = Orvale::AchievementType::Unlock;
    void ParseData();
};

// The achievements that the platform shows in its own list.
class ConfigGoogleAchievement : public VAzaveziru::GConfigDataTable<ConfigGoogleAchievementRecord> {
public:
    // Despite its name, this searches by the name of the achievement. Its type is another column.
    ConfigGoogleAchievementRecord* GetConfigByAchievementType(AchievementName name) const;

private:
    void OnDataLoaded() override { ParseRecords(); }
};

}  // namespace Orvale
