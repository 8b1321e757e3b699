#include "config/tables/progress/config_level_up.h"

#include <algorithm>

#include "config/grown_amount.h"
#include "config/row_beyond.h"
#include "engine/core/error.h"

namespace Orvale {

DESCRIBE(LevelUpConfig, level, idNameRank, gameMoney, payMoney, boostID, iconName, boostNum)
CONFIG_TABLE(ConfigLevelUp)

void ConfigLevelUp::OnDataLoaded() {
    configLoop = TakeLoopRow(records, &LevelUpConfig::level);
    RebuildIndexField("level");
    maxLevelConfig = static_cast<std::uint8_t>(count());
    if (!isEmpty() && !FindRecordByIndex("level", maxLevelConfig)) throw engine::Error("levels are missing");
    dicConfigLoop.clear();
}

LevelUpConfig* ConfigLevelUp::GetConfigByLevel(int level) {
    if (LevelUpConfig* written = FindRecordByIndex("level", level)) return written;
    const LevelUpConfig* last = FindRecordByIndex("level", maxLevelConfig);
    return RowBeyond(dicConfigLoop, last, level, [&](LevelUpConfig& next) {
        next.level = static_cast<std::uint8_t>(std::min(level, 255));
        if (configLoop)
            next.gameMoney = GrownAmount(next.gameMoney, configLoop->gameMoney, level - maxLevelConfig);
    });
}

}  // namespace Orvale
