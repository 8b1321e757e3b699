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
#include "guns/gun_system.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "loading/download_manager.h"

namespace Orvale {

namespace {

bool IsInCache(const std::string& bundle) { return DownloadManager::Instance()->IsBundleCachedShort(bundle); }

void AddOnce(MissingBundles::Names& names, const std::string& name) {
    if (!IsOneOf(name, names)) names.push_back(name);
}

void AddUnlessCached(MissingBundles::Names& names, const std::string& name) {
    if (!IsInCache(name)) AddOnce(names, name);
}

}  // namespace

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
    const auto isWithin = [&](double guns) { return guns > 0 && guns <= power; };
    while (isWithin(GunSystem::instance()->GetGunPower(least + 1))) ++least;
    return least;
}

void MissingBundles::AddBattle(const BattleConfig& battle, bool isNext) {
    const ConfigMission& waves =
        *ConfigManager::instance()->GetConfigMission(battle.SpawnV2, battle.missionID);
    Names cached;
    for (const std::string& name :
         DSystem::instance()->GetZombieBunldeNeedDownload(battle, waves, cached, isNext))
        AddOnce(zombies, name);
    AddSceneAt(battle.idPosition, !zombies.empty());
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
        AddUnlessCached(guns, name + "_" + std::to_string(skins->CurrentIndex));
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
