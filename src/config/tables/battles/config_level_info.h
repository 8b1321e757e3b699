#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// A mission that has its own files for waves and spawn points: where it takes place, and where the player
// stands.
struct ConfigLevelInfoRecord {
    DESCRIBED_RECORD()
    int Mission = 0;             // ConfigMissionRecord::Mission
    std::string PlayerPosition;  // "x;y;z" of the player's feet
    // "x;y;z" in degrees. Only y is used: it is the direction in which the player looks at first, and in
    // which the scene's light shines.
    std::string PlayerEulerAngle;
    std::string RotateMinMaxX;  // "-60;60": how far the player can turn to each side of that direction
    std::string RotateMinMaxY;  // "-40;40": how far the player can look down and up
    std::uint8_t SceneId = 0;   // despite the name, the place on the map: PositionConfig::idPosition
    std::string ExtentData;     // objects in the scene, as "key:value" entries separated by "|"
};

// The missions with their own files. ConfigBattle::TakeLevelInfo makes their battles use these files.
class ConfigLevelInfo : public VAzaveziru::GConfigDataTable<ConfigLevelInfoRecord> {};

}  // namespace Orvale
