#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// Sprites that a badge does without are "E".
struct RankIconConfig {
    DESCRIBED_RECORD()
    std::uint8_t ID = 0;  // a level
    std::string back1, back2;
    std::string icon1, icon2, icon3, icon4, icon5;
    std::uint8_t obIndexNeo = 0;  // its extra object
    float adjustY = 0;
};

// The badge of each level.
class ConfigRankIcon : public VAzaveziru::GConfigDataTable<RankIconConfig> {
public:
    RankIconConfig* GetConfigByLevel(int id) const;  // the last badge for levels beyond the table

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
