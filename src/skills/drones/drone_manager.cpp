#include "skills/drones/drone_manager.h"

#include "config/config_manager.h"
#include "config/tables/gear/config_drone.h"
#include "config/tables/gear/config_upgrade_drone.h"
#include "game/game_hub.h"
#include "game/helpers/game_ids.h"
#include "game/user_data.h"
#include "liveops/raid_boss/raidboss_player_info.h"
#include "loading/bundle_util.h"
#include "player/player_controller.h"
#include "skills/drones/base_drone.h"
#include "skills/drones/drone_weapon.h"

namespace Orvale {

DESCRIBE(DroneManager)

DroneConfig* DroneManager::MainPlayerDrone() {
    constexpr int kNoDrone = -1;
    const int equipped = GameHub::instance()->userData->equippedDrone;
    return equipped == kNoDrone ? nullptr : ConfigManager::instance()->configDrone()->GetConfigByID(equipped);
}

void DroneManager::EquipOwn(PlayerController& player) {
    if (player.IsMain()) {
        const DroneConfig* drone = MainPlayerDrone();
        if (drone) Equip(player, drone->idItem, DUtil::GetLevelDrone(drone->idItem));
        return;
    }
    const RaidbossPlayerInfo& mate = RaidbossPlayerInfo::Of(player.id);
    if (mate.droneId >= 0) Equip(player, mate.droneId, mate.droneLevel);
}

void DroneManager::Equip(PlayerController& player, int droneId, int level) {
    if (const auto old = Of(player)) old->Object().Destroy();
    ConfigManager& tables = *ConfigManager::instance();
    const DroneConfig* config = tables.configDrone()->GetConfigByID(droneId);
    const UpgradeDroneRecord* row = tables.configUpgradeDrone()->GetConfigByIdLevel(droneId, level);
    const auto original =
        config && row ? BundleUtil::LoadGameObject("Prefab/Drone/" + config->picName) : nullptr;
    if (!original) return;
    const auto drone = original->Clone(BaseDrone::HIDDEN_PLACE)->Get<BaseDrone>();
    instance()->drones[player] = drone;
    // The drone fights whenever it can, without an order by the player.
    drone->OnDroneCanActivate.Add(drone.Get(), &BaseDrone::ActivateDrone);
    drone->Init(player, *row);
}

engine::Ref<BaseDrone> DroneManager::Of(const PlayerController& player) {
    if (!IsInstanceValid()) return nullptr;
    const auto entry = instance()->drones.find(player);
    return entry == instance()->drones.end() ? nullptr : entry->second;
}

IDealDamage* DroneManager::DealerOf(const PlayerController& player) {
    const auto drone = Of(player);
    return drone ? &drone->Weapon() : nullptr;
}

}  // namespace Orvale
