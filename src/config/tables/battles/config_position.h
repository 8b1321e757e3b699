#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// A place on the world map, and the scene in which its battles are fought.
struct PositionConfig {
    DESCRIBED_RECORD()
    std::uint8_t idPosition = 0;
    std::uint8_t Pos = 0;       // the icon's place on the map: the object whose name is this number
    std::string type;           // not used
    std::uint16_t idScene = 0;  // a SceneID
    int nameIDAtPos = 0;        // the number of the text with the place's name
    std::string picAtPos;       // the picture of the place: the template "Prefab/Postcard/" + this name
    std::string highlight;      // a sprite that makes the icon on the map stand out; empty for none
    float highlightPosX = 0, highlightPosY = 0;  // the offset of that sprite from the icon
    int specialMissionPosY = 0;  // how far above the icon the map shows that a battle has an additional rule
};

class ConfigPosition : public VAzaveziru::GConfigDataTable<PositionConfig> {
public:
    PositionConfig* GetConfigByID(int idPosition) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
