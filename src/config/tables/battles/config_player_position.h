#pragma once

#include <span>
#include <utility>

#include "config/config_data_table.h"
#include "engine/math/vector.h"

namespace Orvale {

// A stand point: a place in a scene from which the player fights. All angles are in degrees. A yaw is an
// angle around the vertical axis, and counts from the world's z axis.
struct ConfigPlayerPositionRecord {
    DESCRIBED_RECORD()
    std::uint16_t PlayerPosId = 0;  // unique in the whole table
    std::uint16_t SceneId = 0;      // a SceneID
    std::uint16_t PosIndex = 0;     // the number of the stand point in its scene; BattleConfig::PlayerPos
    float PosX = 0, PosY = 0, PosZ = 0;  // the place of the player's eyes
    // The lowest and the highest yaw to which the player can turn. They are never negative: 300 and 420 mean
    // that he can turn by 60 degrees to each side of yaw 0.
    float RotateMinX = 0, RotateMaxX = 0;
    float RotateMinY = 0, RotateMaxY = 0;  // how far the player can look down and up
    float PlayerY = 0;                     // the yaw with which the player begins; not a position
    // The turn-round button turns the player from one of these yaws to the next. If SwitchL and SwitchR are
    // the same, there is only one side to fight on, and no button.
    float SwitchL = 0, SwitchM = 0, SwitchR = 0;
    std::string LightRot;  // angles for the scene's light, as "x;y;z"

    // The angles in LightRot. The bool is false if there are none.
    std::pair<bool, engine::Vec3> GetModifiedLightRot() const;
};

class ConfigPlayerPosition : public VAzaveziru::GConfigDataTable<ConfigPlayerPositionRecord> {
public:
    using Rows = std::vector<ConfigPlayerPositionRecord*>;

    ConfigPlayerPositionRecord* GetConfigBySceneId(int sceneid, int pos) const;  // `pos` is a PosIndex

    // ---- The game doesn't use these functions. `id` is a PlayerPosId.
    Rows GetConfigBySceneId(int sceneid) const;
    // Both functions find the same row. If the table is empty, GetConfigPlayerPosRecordById raises an error,
    // and GetConfigPosRecordById returns null.
    ConfigPlayerPositionRecord* GetConfigPlayerPosRecordById(int id) const;
    ConfigPlayerPositionRecord* GetConfigPosRecordById(int id) const;
    // All stand points of several scenes. If a scene is in the list twice, so are its stand points.
    Rows GetConfigBySceneIds(std::span<const int> sceneIds) const;
    // The stand point `id`, but only if it is in one of these scenes.
    ConfigPlayerPositionRecord* GetConfigBySceneIds(std::span<const int> sceneIds, int id) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
