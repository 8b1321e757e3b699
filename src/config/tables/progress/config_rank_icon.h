#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// A badge consists of up to two backgrounds and five icons. "E" stands for an empty place.
struct RankIconConfig {
    DESCRIBED_RECORD()
    std::uint8_t ID = 0;  // the level
    std::string back1, back2;
    std::string icon1, icon2, icon3, icon4, icon5;
    std::uint8_t obIndexNeo = 0;  // the number of the arrangement in which the screen shows the icons
    float adjustY = 0;            // by how much the icons are moved up
};

// The badge for each level of the player. Only code in src/unused/ shows these badges.
class ConfigRankIcon : public VAzaveziru::GConfigDataTable<RankIconConfig> {
public:
    RankIconConfig* GetConfigByLevel(int id) const;  // after the last row: the last badge

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
