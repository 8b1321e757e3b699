#include "battle/gameplay.h"
#include "battle/level/victim.h"
#include "battle/props/obj_window.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_decor.h"
#include "config/tables/battles/config_level_info.h"
#include "config/tables/battles/config_player_position.h"
#include "core/util/parsing.h"
#include "engine/render/environment.h"
#include "engine/scene/scene.h"
#include "game/d_system.h"
#include "loading/bundle_util.h"
#include "loading/device_info.h"

// Fits the scene to the speed of the device and to the place where the player stands, and finds things in it.
namespace Orvale {

namespace {

// Lets `turn` change the direction in which the scene's only directional light shines. This is the key light
// of its air, which stores the opposite direction, the one that the light comes from.
void TurnKeyLight(const std::function<void(engine::Vec3& angles)>& turn) {
    const auto environment = engine::FindFirst<engine::Environment>();
    if (!environment) return;
    engine::Vec3 angles = engine::Rotation::Look(-environment->air.keyFrom).EulerAngles();
    turn(angles);
    environment->air.keyFrom = -engine::Rotation::Euler(angles).Forward();
}

}  // namespace

void Gameplay::SetupEnvironmentFx() {
    // The faster the device, the more of the effects are on. If the device's level is higher than the list is
    // long, the effects stay as the scene has them.
    const int level = engine::Index(DeviceInfo::instance()->performanceLevel);
    if (level < std::ssize(environmentFx))
        for (int i = 0; i < std::ssize(environmentFx); ++i) environmentFx[i]->SetActive(i <= level);

    ConfigManager& tables = *ConfigManager::instance();
    const auto isThisMission = [this](const ConfigLevelInfoRecord& row) {
        return row.Mission == currBattle->missionID;
    };
    const auto* info =
        UseSpawnZombieVersion == 2 ? tables.ConfigLevelInfo()->FindFirst(isThisMission) : nullptr;
    // The light of such a mission shines in the direction in which the player looks at first. If the table of
    // stand points has a row for the place, its light replaces this one.
    if (info) {
        const auto playerAngles = engine::Split(info->PlayerEulerAngle, ";", engine::EmptyParts::Drop);
        const float yaw = DUtil::FloatParse(playerAngles.at(1));
        TurnKeyLight([yaw](engine::Vec3& angles) { angles.y = yaw; });
    }

    const DSystem& system = *DSystem::instance();
    const auto* stand = tables.configPlayerPos()->GetConfigBySceneId(engine::Index(system.curSceneID),
                                                                     system.GetPlayerPosIndex());
    if (!stand) return;
    TurnKeyLight([stand](engine::Vec3& angles) {
        // Without angles in the table, the light shines in the direction in which the player looks at first.
        const auto [isNamed, named] = stand->GetModifiedLightRot();
        angles = isNamed ? named : engine::Vec3{angles.x, stand->PlayerY, angles.z};
    });
}

// The windows whose panes are still whole.
std::vector<engine::Ref<ObjWindow>> Gameplay::GetWindowInRange(engine::Vec3 pos, float range) const {
    auto near = windows;
    std::erase_if(near, [&](const auto& window) {
        return !window || !window->Object().IsActive() || engine::Distance(window->Position(), pos) >= range;
    });
    return near;
}

engine::Ref<Victim> Gameplay::FindVictim(std::string_view name) const {
    for (const auto& victim : victims)
        if (victim->Name == name) return victim;
    return {};
}

void Gameplay::LoadDecor(int mapID) {
    for (const DecorRecord* decor : ConfigManager::instance()->configDecor()->GetDecorByMapID(mapID))
        if (const auto original = BundleUtil::LoadGameObject("DataEvents/" + decor->decorName))
            original->Clone()->SetLocalPosition({decor->posX, decor->posY, decor->posZ});
}

}  // namespace Orvale
