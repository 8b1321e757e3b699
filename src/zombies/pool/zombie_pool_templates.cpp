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

// Loads the templates of the enemies, one for each kind in the battle. A template is either built in or comes
// with a bundle, which may have to be downloaded first.
namespace Orvale {

namespace {

using Kind = ZombieModel;
constexpr Kind kBosses[] = {Kind::Rocky,         Kind::Devil,       Kind::Troll,       Kind::Chief,
                            Kind::Queen,         Kind::Sailor,      Kind::ButcherWalk, Kind::RockyRaidboss,
                            Kind::ChiefRaidboss, Kind::BossSurgeon, Kind::RipperBoss,  Kind::Sailor2022,
                            Kind::Rocky2022,     Kind::Humvee_1,    Kind::Chief2023,   Kind::Queen2023};
constexpr auto kGearBundle = "ZombieEquipment_New";  // what enemies wear and hold; every battle needs it

std::string FileOfBundle(const std::string& bundle) { return bundle + ".qzobj"; }

// Waits for the download, if one is needed. False means that it has failed for good, because the download
// service tries several times by itself.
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
    // The loading page must have come to the step in which it waits, before ForceIncreaseStep ends this step.
    co_await engine::NextFrame();
    for (const ZombieModel kind : kinds) {
        const bool isLoaded = co_await LoadKind(kind, checkAvailable);
        if (!isLoaded)
            co_return LoadingManager::instance()->FailLoading("Cannot find zombie " + engine::ToText(kind));
    }
    const std::string gear = kGearBundle;
    const bool hasGear = co_await FetchBundle(gear);
    if (hasGear)
        LoadingManager::instance()->ForceIncreaseStep();
    else
        LoadingManager::instance()->FailLoading("Wait " + FileOfBundle(gear));
}

// Loads the template of a kind, and its controller if it shares that with other kinds. Two raid bosses have a
// bundle of their own, which the table of enemies doesn't name. False means that a bundle could not be
// downloaded.
engine::Routine<bool> ZombiePoolManager::LoadKind(ZombieModel kind, bool checkAvailable) {
    // Nothing is wrong here. Of all functions of CDebug, only Warning writes to the log.
    CDebug::Warning("Start load " + engine::ToText(kind));
    const ZombieRecord* record = ConfigManager::instance()->configZombie()->GetConfigByZombieModel(kind);
    if (!record) co_return true;
    const std::string_view* raidBundle = DDefine::CDN_ZOMBIE_RAIDBOSS.Find(kind);

    if (!record->bundleName.empty()) {
        const bool isFetched = co_await FetchBundle(record->bundleName);
        if (!isFetched) co_return false;
        LoadZombiePrefabCDN(kind, record->bundleName, record->prefabName, checkAvailable);
    } else if (!record->resourcesPath.empty()) {
        LoadZombiePrefab(*record, checkAvailable);
    } else if (!raidBundle) {
        engine::log::Error("Cannot find zombie " + engine::ToText(kind));
    }

    if (ZombieNormalNew::UsesSharedAnimator(kind)) {
        const std::string bundle = ZombieNormalNew::AnimatorBundle;
        const std::string name = ZombieNormalNew::GetRuntimeAnimatorName(kind);
        co_await LoadAnimator(bundle, name);
        co_return DicAnimators.contains(name);
    }
    if (raidBundle) {
        const std::string bundle(*raidBundle);
        const bool isFetched = co_await FetchBundle(bundle);
        if (!isFetched) co_return false;
        // The table's prefabName isn't used here. It only has to be there.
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
        Install(kind, engine::Template::Named(zombieRecord.resourcesPath), /*isFromBundle=*/false);
}

void ZombiePoolManager::LoadZombiePrefabCDN(ZombieModel zombieType, const std::string& bundleName,
                                            const std::string& prefabName, bool checkAvailable) {
    if (!NeedsTemplate(zombieType, checkAvailable)) return;
    if (prefabName.empty()) return engine::log::Error("Cannot find zombie " + engine::ToText(zombieType));
    if (const auto original = BundleUtil::LoadGameObjectFromBundle(bundleName, prefabName))
        Install(zombieType, original, /*isFromBundle=*/true);
    else
        StartRoutine(reloadZombie(zombieType, bundleName, prefabName));
}

// Waits for the bundle once more, and then tries a second and last time.
engine::Routine<> ZombiePoolManager::reloadZombie(ZombieModel kind, std::string bundleName,
                                                  std::string prefabName) {
    FirebaseCrashlytics::Log("LoadZombiePrefabCDN reloadZombie " + bundleName);
    co_await FetchBundle(bundleName);
    const auto original = BundleUtil::LoadGameObjectFromBundle(bundleName, prefabName);
    if (!original) FirebaseCrashlytics::Log("LoadZombiePrefabCDN null " + engine::ToText(kind));
    Install(kind, original, /*isFromBundle=*/true);
}

// Prepares the template once, so that its copies don't have to be prepared again.
void ZombiePoolManager::Install(ZombieModel kind, engine::TemplateRef prefab, bool isFromBundle) {
    zombiePrefabs[kind] = {prefab, isFromBundle};
    if (!prefab) return;
    const Zombie zombie = prefab->Content().Get<ZombieBase>();
    zombie->InitMeshes();
    if (const auto rigged = zombie.As<ZombieNormalNew>()) rigged->PrepareTemplate();
}

// ---- Dropping templates

void ZombiePoolManager::ClearZombieBoss() {
    for (const ZombieModel kind : kBosses) DropIfUnused(kind);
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
    const auto isLoaded = [](const auto& entry) { return static_cast<bool>(entry.second.prefab); };
    return std::ranges::count_if(zombiePrefabs, isLoaded) > PoolSize();
}

}  // namespace Orvale
