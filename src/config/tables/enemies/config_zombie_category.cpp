#include "config/tables/enemies/config_zombie_category.h"

#include <algorithm>
#include <tuple>

#include "engine/core/log.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "meta/encyclopedia/zombie_category_controller.h"
#include "ui/resource_string_controller.h"

namespace Orvale {

// A text beside a field is the value of an empty cell. Of all other fields, only texts may be empty.
DESCRIBE(ConfigZombieCategoryRecord, ZombieModel, Level, BattleUnlock, BossSkill, InEvent, (Description, "0"),
         strImageRectTransform, rewardGold)
DESCRIBE(ConfigZombieCategoryStatsRecord, Stat, Threshold, StatValue)
CONFIG_TABLE(ConfigZombieCategory)
CONFIG_TABLE(ConfigZombieCategoryStats)

// A wrong cell is no reason to lose the row: the error goes to the log, and missing numbers become 0.
void ConfigZombieCategoryRecord::ParseData() {
    const std::vector<std::string> parts = engine::Split(strImageRectTransform, ";");
    bool isValid = parts.size() == ImageRectTransform.size();
    for (std::size_t i = 0; i < std::min(parts.size(), ImageRectTransform.size()); ++i) {
        const auto number = engine::ParseReal(parts[i]);
        isValid = isValid && number;
        ImageRectTransform[i] = number.value_or(0);
    }
    if (!isValid) engine::log::Error(engine::Format("Assert config fail; Zombie = {0}", ZombieModel));
}

std::vector<ConfigZombieCategoryRecord*> ConfigZombieCategory::GetListUnlockedZombie() const {
    return FindAll([](const auto& enemy) { return ZombieCategoryController::Instance->IsUnlock(enemy); });
}

// GetStatValue takes the last row that fits, so the thresholds must ascend.
void ConfigZombieCategoryStats::OnDataLoaded() {
    RebuildIndexField("Stat");
    std::ranges::stable_sort(records, {},
                             [](const auto* row) { return std::tuple(row->Stat, row->Threshold); });
}

std::optional<std::string> ConfigZombieCategoryStats::GetStatValue(ZombieCategoryStats stat,
                                                                   float value) const {
    const auto* word = FindLast([&](const auto& row) { return row.Stat == stat && row.Threshold <= value; });
    if (!word) return std::nullopt;
    return ResourceStringController::GetLocalizedString(word->StatValue);
}

}  // namespace Orvale
