#include <algorithm>

#include "battle/gameplay.h"
#include "config/config_manager.h"
#include "config/tables/enemies/config_zombie.h"
#include "engine/animation/controller.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/data/content_bundle.h"
#include "game/helpers/c_debug.h"
#include "game/helpers/d_define.h"
#include "loading/bundle_util.h"
#include "loading/download_manager.h"
#include "loading/loading_manager.h"
#include "services/analytics/firebase_crashlytics.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_normal_new.h"

// One template for each kind of a battle, out of a bundle or the built-in assets.
namespace Orvale {

namespace {

using Kind = ZombieModel;
constexpr Kind kLargeKinds[] = {
    Kind::Rocky,         Kind::Devil,       Kind::Troll,       Kind::Chief,
    Kind::Queen,         Kind::Sailor,      Kind::ButcherWalk, Kind::RockyRaidboss,
    Kind::ChiefRaidboss, Kind::BossSurgeon, Kind::RipperBoss,  Kind::Sailor2022,
    Kind::Rocky2022,     Kind::Humvee_1,    Kind::Chief2023,   Kind::Queen2023};
constexpr auto kGearBundle = "ZombieEquipment_New";

std::string FileOfBundle(const std::string& bundle) { return bundle + ".qzobj"; }

// The download service has tried several times when this gives false.
engine::Routine<bool> FetchBundle(std::string bundle) {
    const std::string file = FileOfBundle(bundle);
    co_await DownloadManager::Instance()->WaitDownload(file);
    co_return DownloadManager::Instance()->GetBundle(file) != nullptr;
}

}  // namespace

void ZombiePoolManager::LoadZombiePrefabs(std::vector<ZombieModel> allZbTypeInBattle, bool checkAvailable) {
    StartRoutine(LoadZombiePrefabsCoroutine(std::move(allZbTypeInBattle), checkAvailable));
}

engine::Routine<> ZombiePoolManager::LoadZombiePrefabsCoroutine(std::vector<ZombieModel> kinds,
                                                                bool checkAvailable) {
    co_await engine::NextFrame();  // by then the loading page waits for the step that ends this
    for (const ZombieModel kind : kinds) {
        const bool isThere = co_await LoadKind(kind, checkAvailable);
        if (!isThere)
            co_return LoadingManager::instance()->FailLoading("Cannot find zombie " + engine::ToText(kind));
    }
    const std::string gear = kGearBundle;
    const bool hasGear = co_await FetchBundle(gear);
    if (hasGear)
        LoadingManager::instance()->ForceIncreaseStep();
    else
        LoadingManager::instance()->FailLoading("Wait " + FileOfBundle(gear));
}

// False when a bundle of it can't be had.
engine::Routine<bool> ZombiePoolManager::LoadKind(ZombieModel kind, bool checkAvailable) {
    CDebug::Warning("Start load " + engine::ToText(kind));
    const ZombieRecord* record = ConfigManager::instance()->configZombie()->GetConfigByZombieModel(kind);
    if (!record) co_return true;
    const std::string_view* raidBundle = DDefine::CDN_ZOMBIE_RAIDBOSS.Find(kind);

    if (!record->bundleName.empty()) {
        const bool hasCome = co_await FetchBundle(record->bundleName);
        if (!hasCome) co_return false;
        LoadZombiePrefabCDN(kind, record->bundleName, record->prefabName, checkAvailable);
    } else if (!record->resourcesPath.empty()) {
        LoadZombiePrefab(*record, checkAvailable);
    } else if (!raidBundle) {
        engine::log::Error("Cannot find zombie " + engine::ToText(kind));
    }

    if (ZombieNormalNew::UsesSharedAnimator(kind)) {
        const std::string bundle = ZombieNormalNew::AnimatorBundle,
                          name = ZombieNormalNew::GetRuntimeAnimatorName(kind);
        co_await LoadAnimator(bundle, name);
        co_return DicAnimators.contains(name);
    }
    if (raidBundle) {
        const std::string bundle(*raidBundle);
        const bool hasCome = co_await FetchBundle(bundle);
        if (!hasCome) co_return false;
        const char* name =
            kind == Kind::RockyRaidboss ? "MaleZombieRockyRaidBoss_NoMecanim" : "ZombieRaidbossChief";
        if (!record->prefabName.empty()) LoadZombiePrefabCDN(kind, bundle, name, checkAvailable);
    }
    co_return true;
}

engine::Routine<> ZombiePoolManager::LoadAnimator(std::string bundleName, std::string animatorName) {
    co_await FetchBundle(bundleName);
    if (const auto bundle = DownloadManager::Instance()->GetBundle(FileOfBundle(bundleName)))
        DicAnimators[animatorName] = bundle->Load<engine::Controller>(animatorName);
}

bool ZombiePoolManager::NeedsTemplate(ZombieModel kind, bool checkAvailable) {
    return !zombiePrefabs[kind].prefab &&
           (!checkAvailable || Gameplay::instance()->MaxZombieSpawnInBattle(kind) >= 1);
}

void ZombiePoolManager::LoadZombiePrefab(const ZombieRecord& zombieRecord, bool checkAvailable) {
    const ZombieModel kind{zombieRecord.zombieType};
    if (NeedsTemplate(kind, checkAvailable))
        Install(kind, engine::Template::Named(zombieRecord.resourcesPath), false);
}

void ZombiePoolManager::LoadZombiePrefabCDN(ZombieModel zombieType, const std::string& bundleName,
                                            const std::string& prefabName, bool checkAvailable) {
    if (!NeedsTemplate(zombieType, checkAvailable)) return;
    if (prefabName.empty()) return engine::log::Error("Cannot find zombie " + engine::ToText(zombieType));
    if (const auto original = BundleUtil::LoadGameObjectFromBundle(bundleName, prefabName))
        Install(zombieType, original, true);
    else
        StartRoutine(reloadZombie(zombieType, bundleName, prefabName));
}

engine::Routine<> ZombiePoolManager::reloadZombie(ZombieModel kind, std::string bundleName,
                                                  std::string prefabName) {
    FirebaseCrashlytics::Log("LoadZombiePrefabCDN reloadZombie " + bundleName);
    co_await FetchBundle(bundleName);
    const auto original = BundleUtil::LoadGameObjectFromBundle(bundleName, prefabName);
    if (!original) FirebaseCrashlytics::Log("LoadZombiePrefabCDN null " + engine::ToText(kind));
    Install(kind, original, true);
}

// What is done to the template here, every copy has.
void ZombiePoolManager::Install(ZombieModel kind, engine::TemplateRef prefab, bool isFromBundle) {
    zombiePrefabs[kind] = {prefab, isFromBundle};
    if (!prefab) return;
    const Zombie zombie = prefab->Content().Get<ZombieBase>();
    zombie->InitMeshes();
    if (const auto rigged = zombie.As<ZombieNormalNew>()) rigged->PrepareTemplate();
}

// ---- Letting go

void ZombiePoolManager::ClearZombieBoss() {
    for (const ZombieModel kind : kLargeKinds) DropIfUnused(kind);
}

void ZombiePoolManager::ClearZombiePrefabsBattle() {
    for (const auto& [kind, original] : std::map(zombiePrefabs)) DropIfUnused(kind);
}

void ZombiePoolManager::DropIfUnused(ZombieModel kind) {
    if (Gameplay::instance()->MaxZombieSpawnInBattle(kind) > 0) return;
    if (zombiePrefabs[kind].isFromBundle) UnloadZombieBundle(kind);
    zombiePrefabs.erase(kind);
}

void ZombiePoolManager::UnloadZombieBundle(ZombieModel zombie) {
    const std::string bundle = ConfigManager::instance()->configZombie()->GetBundleName(zombie);
    if (!bundle.empty()) BundleUtil::UnloadBundleZombie(bundle);
}

int& ZombiePoolManager::PoolSize() {
    struct Limit {
        int kinds = 20;
    };
    static engine::PerRun<Limit> limit;
    return limit->kinds;
}

bool ZombiePoolManager::IsOverloadPool() const {
    return std::ranges::count_if(zombiePrefabs, [](const auto& kind) {
               return static_cast<bool>(kind.second.prefab);
           }) > PoolSize();
}

}  // namespace Orvale
