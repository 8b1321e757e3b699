#pragma once

#include <map>

#include "config/config_data_table.h"

namespace Orvale {

struct LevelUpConfig {
    DESCRIBED_RECORD()
    std::uint8_t level = 0;  // 0: what each level beyond the table adds
    std::uint8_t idNameRank = 0;
    int gameMoney = 0;
    std::uint8_t payMoney = 0;
    std::uint8_t boostID = 0;
    std::string iconName;
    std::uint8_t boostNum = 0;

    LevelUpConfig CloneMe() const { return *this; }
};

// What players get when they reach a level. The levels have no gaps; those beyond the table repeat the last
// one, with more and more cash.
class ConfigLevelUp : public VAzaveziru::GConfigDataTable<LevelUpConfig> {
public:
    LevelUpConfig* GetConfigByLevel(int level);

    std::uint8_t maxLevelConfig = 0;      // the last written level
    LevelUpConfig* configLoop = nullptr;  // the row of level 0, which is none of the records
    std::map<int, LevelUpConfig> dicConfigLoop;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
