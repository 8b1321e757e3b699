#include "config/tables/progress/config_google_achievement.h"

#include "config/exact_name.h"
#include "engine/core/log.h"

namespace Orvale {

DESCRIBE(ConfigGoogleAchievementRecord, ID, strAchievementName, strAchievementType, TriggerValue)
CONFIG_TABLE(ConfigGoogleAchievement)

namespace {

// A wrong name is logged and becomes the first value of the enumeration, so that its row still loads.
template <class Enum>
Enum AchievementValue(const std::string& name) {
    const auto value = ParseExactName<Enum>(name);
    if (!value) engine::log::Error("Config error! Cannot parse " + name);
    return value.value_or(Enum{});
}

}  // namespace

void ConfigGoogleAchievementRecord::ParseData() {
    AchievementName = AchievementValue<Orvale::AchievementName>(strAchievementName);
    AchievementType = AchievementValue<Orvale::AchievementType>(strAchievementType);
}

ConfigGoogleAchievementRecord* ConfigGoogleAchievement::GetConfigByAchievementType(
    AchievementName name) const {
    return FindFirst([&](const auto& row) { return row.AchievementName == name; });
}

}  // namespace Orvale
