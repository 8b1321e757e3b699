#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigLevelInfoRecord {
    DESCRIBED_RECORD()
    int Mission = 0;
    std::string PlayerPosition;    // "x;y;z" of the feet
    std::string PlayerEulerAngle;  // three angles; the second turns the scene's directional light
    std::string RotateMinMaxX;
    std::string RotateMinMaxY;
    std::uint8_t SceneId = 0;  // the map position, an idPosition of ConfigPosition
    std::string ExtentData;    // level objects: "key:value" entries separated by "|"
};

// The missions that bring their own spawn points, with where they take place.
class ConfigLevelInfo : public VAzaveziru::GConfigDataTable<ConfigLevelInfoRecord> {};

}  // namespace Orvale
