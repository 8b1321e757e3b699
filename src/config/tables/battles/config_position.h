#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct PositionConfig {
    DESCRIBED_RECORD()
    std::uint8_t idPosition = 0;
    std::uint8_t Pos = 0;  // the slot on the map, whose object has this number as its name
    std::string type;
    std::uint16_t idScene = 0;  // a SceneID
    int nameIDAtPos = 0;        // a text id
    std::string picAtPos;       // the mission screen shows the sprite of this name and "0"
    std::string highlight;
    float highlightPosX = 0;
    float highlightPosY = 0;
    int specialMissionPosY = 0;
};

// The places on the world map, and the scenes behind them.
class ConfigPosition : public VAzaveziru::GConfigDataTable<PositionConfig> {
public:
    PositionConfig* GetConfigByID(int idPosition) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
