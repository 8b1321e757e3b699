#include "config/tables/config_level_up.h"

#include <algorithm>
#include <limits>

#include "engine/core/error.h"

namespace Orvale {

DESCRIBE(LevelUpConfig, level, idNameRank, gameMoney, payMoney, boostID, iconName, boostNum)
CONFIG_TABLE(ConfigLevelUp)

void ConfigLevelUp::OnDataLoaded() {
    configLoop = FindFirst([](const auto& row) { return row.level == 0; });
    if (configLoop) records.erase(std::ranges::find(records, configLoop));
    RebuildIndexField("level");
    maxLevelConfig = static_cast<std::uint8_t>(count());
    if (!isEmpty() && !FindRecordByIndex("level", maxLevelConfig)) throw engine::Error("levels are missing");
    dicConfigLoop.clear();
}

LevelUpConfig* ConfigLevelUp::GetConfigByLevel(int level) {
    if (LevelUpConfig* written = FindRecordByIndex("level", level)) return written;
    const auto [computed, isNew] = dicConfigLoop.try_emplace(level);
    if (!isNew) return &computed->second;

    LevelUpConfig& next = computed->second = FindRecordByIndex("level", maxLevelConfig)->CloneMe();
    next.level = static_cast<std::uint8_t>(std::min(level, 255));
    if (configLoop) {
        const std::int64_t more = std::int64_t{configLoop->gameMoney} * (level - maxLevelConfig);
        next.gameMoney =
            static_cast<int>(std::min<std::int64_t>(next.gameMoney + more, std::numeric_limits<int>::max()));
    }
    return &next;
}

}  // namespace Orvale
