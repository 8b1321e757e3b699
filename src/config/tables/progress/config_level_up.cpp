#include "config/tables/progress/config_level_up.h"

#include <algorithm>

#include "config/grown_amount.h"
#include "config/row_beyond.h"
#include "engine/core/error.h"

namespace Orvale {

DESCRIBE(LevelUpConfig, level, idNameRank, gameMoney, payMoney, boostID, iconName, boostNum)
CONFIG_TABLE(ConfigLevelUp)

// The levels run from 1 without gaps. So after the row of level 0 is taken out, the number of rows is the
// last level.
void ConfigLevelUp::OnDataLoaded() {
    configLoop = TakeLoopRow(records, &LevelUpConfig::level);
    RebuildIndexField("level");
    maxLevelConfig = static_cast<std::uint8_t>(count());
    const bool hasGap = !isEmpty() && !FindRecordByIndex("level", maxLevelConfig);
    if (hasGap) throw engine::Error("levels are missing");
    dicConfigLoop.clear();
}

// After the last row, each level gives the same as the last one, and some more cash.
LevelUpConfig* ConfigLevelUp::GetConfigByLevel(int level) {
    if (LevelUpConfig* written = FindRecordByIndex("level", level)) return written;
    const LevelUpConfig* last = FindRecordByIndex("level", maxLevelConfig);
    // RowBeyond copies the last row, lets the lambda change the copy, and keeps the new row for later calls.
    // GrownAmount adds its second argument once for each level after the last row.
    return RowBeyond(dicConfigLoop, last, level, [&](LevelUpConfig& next) {
        constexpr int kMostInField = 255;  // `level` has 8 bits
        next.level = static_cast<std::uint8_t>(std::min(level, kMostInField));
        if (configLoop)
            next.gameMoney = GrownAmount(next.gameMoney, configLoop->gameMoney, level - maxLevelConfig);
    });
}

}  // namespace Orvale
