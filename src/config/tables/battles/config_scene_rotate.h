#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigSceneRotateRecord {
    DESCRIBED_RECORD()
    std::uint16_t IDScene = 0;
    float minX = 0, maxX = 0, minY = 0, maxY = 0;
    float PlayerY = 0;
};

// How far the player can look in a scene as a whole.
class ConfigSceneRotate : public VAzaveziru::GConfigDataTable<ConfigSceneRotateRecord> {
public:
    ConfigSceneRotateRecord* GetConfigSceneRotateRecordByIDScene(int IDScene) const;

private:
    void OnDataLoaded() override;
};

struct SwitchDirectionConfig {
    DESCRIBED_RECORD()
    int IDMap = 0;
    float L = 0, M = 0, R = 0;
};

// Where the buttons turn the player in a scene as a whole.
class ConfigSwitchDirection : public VAzaveziru::GConfigDataTable<SwitchDirectionConfig> {
public:
    SwitchDirectionConfig* GetConfigByMapID(int IDMap) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
