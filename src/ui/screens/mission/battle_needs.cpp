#include "ui/screens/mission/battle_needs.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_loop_mission.h"
#include "config/tables/battles/config_position.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/loading/config_load_scene.h"
#include "core/is_one_of.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "guns/gun_system.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "loading/download_manager.h"

namespace Orvale {

namespace {

// Whether the bundle is on this device. "Short" stands for a name without its suffix.
bool IsInCache(const std::string& bundle) { return DownloadManager::Instance()->IsBundleCachedShort(bundle); }

void AddOnce(MissingBundles::Names& names, const std::string& name) {
    if (!IsOneOf(name, names)) names.push_back(name);
}

void AddUnlessCached(MissingBundles::Names& names, const std::string& name) {
    if (!IsInCache(name)) AddOnce(names, name);
}

}  // namespace

// Beyond a checkpoint, battles are computed copies of earlier ones, which grow harder without end. They have
// a power of their own. In the Outbreak, an event with a campaign of its own, the player's guns begin anew,
// so there the tables give a gun level instead of a power.
double RequiredPower(const BattleConfig& battle, MissionType type) {
    ConfigManager& tables = *ConfigManager::instance();
    const auto& loops =
        (type == MissionType::Extreme ? tables.ConfigLoopTowerMode() : tables.ConfigLoopMission())->records;
    if (!loops.empty() && battle.battleInfoID >= loops.front()->CheckpointMission) return battle.SuggestPower;
    return EventShortTimeController::IsInSpecialSpace()
               ? GunSystem::instance()->GetGunPower(battle.suggestGunLevel)
               : battle.suggestGunPower;
}

int GunLevelFor(double power, int least) {
    const auto isReached = [&](int level) {
        const double needed = GunSystem::instance()->GetGunPower(level);  // 0 for levels that don't exist
        return needed > 0 && needed <= power;
    };
    int level = least;
    while (isReached(level + 1)) ++level;
    return level;
}

void MissingBundles::AddBattle(const BattleConfig& battle, bool isNext) {
    const ConfigMission& waves =
        *ConfigManager::instance()->GetConfigMission(battle.SpawnV2, battle.missionID);
    Names cached;  // the enemies' bundles that are on this device; not needed here
    for (const std::string& name :
         DSystem::instance()->GetZombieBunldeNeedDownload(battle, waves, cached, isNext))
        AddOnce(zombies, name);
    AddSceneAt(battle.idPosition, /*evenIfCached=*/!zombies.empty());
}

void MissingBundles::AddSceneAt(int idPosition, bool evenIfCached) {
    const PositionConfig* place = ConfigManager::instance()->configPosition()->GetConfigByID(idPosition);
    if (place) AddScene(SceneID{place->idScene}, evenIfCached);
}

void MissingBundles::AddScene(SceneID id, bool evenIfCached) {
    const ConfigLoadSceneRecord* scene = ConfigManager::instance()->ConfigLoadScene()->GetConfigBySceneID(id);
    if (scene && !scene->BundleName.empty() && (evenIfCached || !IsInCache(scene->BundleName)))
        AddOnce(scenes, scene->BundleName);
}

void MissingBundles::AddGun(int gun) {
    const std::string name = ConfigManager::instance()->configItem()->GetPicNameFromID(gun);
    if (name.empty()) return;
    AddUnlessCached(guns, name);
    const SkinData* skins = DSystem::instance()->userData->GunSkinData().Find(name);
    if (skins && skins->CurrentIndex != 0)
        AddUnlessCached(guns, GunSkinManager::LookName(name, skins->CurrentIndex));
}

void MissingBundles::AddEquippedGuns() {
    for (const std::string& name : DSystem::instance()->EquippedGunBundles()) AddUnlessCached(guns, name);
}

MissingBundles::Names MissingBundles::All() const {
    Names all = scenes;
    all.insert(all.end(), zombies.begin(), zombies.end());
    all.insert(all.end(), guns.begin(), guns.end());
    return all;
}

bool MissingBundles::AreCached(const Names& bundles) { return std::ranges::all_of(bundles, IsInCache); }

}  // namespace Orvale
