#pragma once

#include <map>

#include "config/config_data_table.h"

namespace Orvale {

struct LevelUpConfig {
    DESCRIBED_RECORD()
    std::uint8_t level = 0;       // from 1; the row of level 0 says how the rewards grow after the last level
    std::uint8_t idNameRank = 0;  // unused
    int gameMoney = 0;            // cash
    std::uint8_t payMoney = 0;    // gold
    std::uint8_t boostID = 0;     // a booster, with the picture `iconName` and the amount `boostNum`; 0: none
    std::string iconName;
    std::uint8_t boostNum = 0;

    LevelUpConfig CloneMe() const { return *this; }
};

// What players get when they reach a level. The file must not leave out a level. Levels after the last row
// give the same as the last row, but more cash: the row of level 0 says how much each of them adds.
class ConfigLevelUp : public VAzaveziru::GConfigDataTable<LevelUpConfig> {
public:
    LevelUpConfig* GetConfigByLevel(int level);  // also for levels after the last row

    std::uint8_t maxLevelConfig = 0;      // the last level that has a row in the file
    LevelUpConfig* configLoop = nullptr;  // the row of level 0, which `records` doesn't contain
    // By level: the rows that GetConfigByLevel has created for levels after the last row.
    std::map<int, LevelUpConfig> dicConfigLoop;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
