#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// Two tables that have no file and are not used. They have the same angles as ConfigPlayerPosition, but for a
// whole scene instead of each stand point.

// How far the player can turn to the sides (X) and look down and up (Y), and the direction in which he looks
// at first (PlayerY). The angles are in degrees.
struct ConfigSceneRotateRecord {
    DESCRIBED_RECORD()
    std::uint16_t IDScene = 0;
    float minX = 0, maxX = 0, minY = 0, maxY = 0;
    float PlayerY = 0;
};

class ConfigSceneRotate : public VAzaveziru::GConfigDataTable<ConfigSceneRotateRecord> {
public:
    ConfigSceneRotateRecord* GetConfigSceneRotateRecordByIDScene(int IDScene) const;

private:
    void OnDataLoaded() override;
};

// The directions to which the turn-round button turns the player: left, middle and right.
struct SwitchDirectionConfig {
    DESCRIBED_RECORD()
    int IDMap = 0;  // the scene
    float L = 0, M = 0, R = 0;
};

class ConfigSwitchDirection : public VAzaveziru::GConfigDataTable<SwitchDirectionConfig> {
public:
    SwitchDirectionConfig* GetConfigByMapID(int IDMap) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
