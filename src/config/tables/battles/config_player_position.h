#pragma once

#include <span>
#include <utility>

#include "config/config_data_table.h"
#include "engine/math/vector.h"

namespace Orvale {

// A place where the player stands. Angles are in degrees.
struct ConfigPlayerPositionRecord {
    DESCRIBED_RECORD()
    std::uint16_t PlayerPosId = 0;
    std::uint16_t SceneId = 0;
    std::uint16_t PosIndex = 0;                   // in its scene; a battle's PlayerPos
    float PosX = 0, PosY = 0, PosZ = 0;           // of the eye
    float RotateMinX = 0, RotateMaxX = 0;         // how far the player can look to the sides
    float RotateMinY = 0, RotateMaxY = 0;         // and up and down
    float PlayerY = 0;                            // where he looks at first
    float SwitchL = 0, SwitchM = 0, SwitchR = 0;  // where the buttons turn him
    std::string LightRot;                         // "x;y;z": another direction of the scene's light

    // Whether the light is turned, and how.
    std::pair<bool, engine::Vec3> GetModifiedLightRot() const;
};

class ConfigPlayerPosition : public VAzaveziru::GConfigDataTable<ConfigPlayerPositionRecord> {
public:
    using Rows = std::vector<ConfigPlayerPositionRecord*>;

    ConfigPlayerPositionRecord* GetConfigBySceneId(int sceneid, int pos) const;
    Rows GetConfigBySceneId(int sceneid) const;
    ConfigPlayerPositionRecord* GetConfigPlayerPosRecordById(int id) const;
    ConfigPlayerPositionRecord* GetConfigPosRecordById(int id) const;  // also none in a table without rows

    // A scene named twice gives its rows twice.
    Rows GetConfigBySceneIds(std::span<const int> sceneIds) const;
    ConfigPlayerPositionRecord* GetConfigBySceneIds(std::span<const int> sceneIds, int id) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
