// Requests to the download manager: the first bundles, guns and skins, enemies and scenes. A bundle is a file
// with content that is downloaded when the game needs it.
#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_anim.h"
#include "config/tables/loading/config_load_scene.h"
#include "core/is_one_of.h"
#include "core/util/parsing.h"
#include "engine/core/log.h"
#include "engine/data/resources.h"
#include "engine/data/wall_clock.h"
#include "engine/net/web_request.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/helpers/d_define.h"
#include "game/loaded_scenes.h"
#include "game/performance/optimize_controller.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "liveops/event_statics.h"
#include "loading/bundle_util.h"
#include "loading/content/bundle_names.h"
#include "loading/download_manager.h"
#include "net/network_infos.h"
#include "services/analytics/ab_test_manager.h"
#include "zombies/classic/animation/animation_loader.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale {

// The callbacks of one caller who waits for a picture.
struct SpriteAnswers {
    DSystem::SkinArrived success;
    DSystem::SkinFailed failure;

    void Succeed(const std::string& sprite) const {
        if (success) success(sprite);
    }
    void Fail(int reason) const {
        if (failure) failure(reason);
    }
};

namespace {

using BundleNames = DSystem::BundleNames;

constexpr float kStatusTimeout = 10;  // seconds for the server's status
// Reasons for SkinFailed. Two of them are the same number, so callers can't tell them apart.
constexpr int kWillNotCome = -1, kOnItsWay = 0, kOffline = 0, kNotRequested = 1;
// What enemies wear, and a bundle that battles with beacons need.
constexpr auto kGearBundle = "ZombieEquipment_New", kLowPolyBundle = "Poly";

struct ContentRequests {
    BundleNames listSkinRequestDownloadEarly;  // guns and skins that are downloaded soon after the start
    // The skins that are on their way, with the callers that wait for them.
    engine::OrderedMap<std::string, std::vector<SpriteAnswers>> skinOnDownloadProcess;
    // The set of files that DownloadBundles fetches, and who asked for it.
    BundleNames currentBundlenames;
    engine::Ref<engine::SceneObject> loadingOwner;
    DSystem::Action downloadBundlesCallback;
};
engine::PerRun<ContentRequests> contentRequests;

DownloadManager& Downloads() { return *DownloadManager::Instance(); }
// The names of files contain no spaces, so AntiSpace removes those of the bundle's name.
std::string BundleFile(const std::string& name) { return DUtil::AntiSpace(name) + ".qzobj"; }
bool IsListed(const BundleNames& names, const std::string& name) { return IsOneOf(name, names); }

// Waits until the bundle is downloaded. The result is null if the download fails, or if there is no such
// bundle.
engine::Routine<BundleUtil::Bundle> FetchBundle(std::string name) {
    co_await engine::Until([] { return Downloads().ConfigLoaded(); });  // the list of all bundles
    if (Downloads().IsBundleValid(DUtil::AntiSpace(name)))
        co_await Downloads().WaitDownload(BundleFile(name));
    co_return Downloads().GetBundle(BundleFile(name));
}

// Some skins have a skill of their own, with its effects in another bundle. The result is empty for other
// skins, and when that bundle is loaded already.
std::string SkillBundleOfSkin(const std::string& sprite) {
    const std::string* bundle = BundleUtil::weaponSkinHaveSkillBunlde().Find(sprite);
    return bundle && !IsListed(BundleUtil::skillBundleCached(), *bundle) ? *bundle : "";
}

void WarnOfMissingSprite(const std::string& bundle) {
    engine::log::Warning("--> download: bundle " + bundle + " is missing the sprite");
}

// Adds the bundle to `cached` if it is on this device, and otherwise to `missing`. No bundle is listed twice.
// IsBundleCachedShort takes a name without the suffix of the file.
void SortByCache(const std::string& bundle, BundleNames& cached, BundleNames& missing) {
    BundleNames& list =
        !IsListed(missing, bundle) && Downloads().IsBundleCachedShort(bundle) ? cached : missing;
    if (!IsListed(list, bundle)) list.push_back(bundle);
}

// The picture name and the skin of the gun in a slot; no name for an empty slot.
std::pair<std::string, int> GunInSlot(DataNetworkTransfer::UserData& data, int slot) {
    const int* id = data.EquipedItems().Find(slot);
    const ItemConfig* gun = id ? ConfigManager::instance()->configItem()->GetConfigByID(*id) : nullptr;
    if (!gun) return {};
    const SkinData* skins = data.GunSkinData().Find(gun->picName);
    return {gun->picName, skins ? skins->CurrentIndex : 0};
}
constexpr int kGunSlots[] = {DataPlayerDefault::Default_SlotEqui1, DataPlayerDefault::Default_SlotEqui2};

}  // namespace

// ---- The first bundles

// The first bundles hold newer versions of tables, lists of other bundles, and tables for A/B tests.
engine::Routine<> DSystem::DownloadAndProcessFirstBundle() {
    engine::log::Info("--> dsystem: checking Internet connection");
    if (NetworkInfos::HasCdnServer()) {
        // The time makes each address new, so that no cache answers in place of the server.
        const std::string url =
            NetworkInfos::CdnUrl("qzstatus.qzobj?t=" + std::to_string(engine::WallClock::Now().Ticks()));
        const auto request = engine::WebRequests::Send({.url = url, .timeout = kStatusTimeout});
        while (!request->IsDone()) co_await engine::NextFrame();
        // A failed request still counts as online. Only a server that answers something else is not
        // available.
        SetIsNetworkAvailable(!request->Succeeded() || request->Body().find("alive") != std::string::npos);
    } else {
        SetIsNetworkAvailable(true);
    }
    // If the server could not be reached at first, the downloads began with an older list of bundles from
    // this device. Now the server's list replaces it.
    if (Downloads().isFailToLoadOrDownloadBMData && isNetworkAvailable()) {
        Downloads().Init();
        co_await engine::Until([] { return !Downloads().IsLoadingList(); });
    }

    if (!BundleUtil::firstBundle()) BundleUtil::firstBundle() = co_await FetchBundle("FirstBundle");
    if (!BundleUtil::abBundles2024()) BundleUtil::abBundles2024() = co_await FetchBundle("ABTest2024");
    if (BundleUtil::firstBundle()) engine::log::Info("--> download: FirstBundle loaded");
    if (BundleUtil::abBundles2024()) engine::log::Info("--> download: ABTest bundle loaded");
    ABTestManager::CheckABTest();
    if (BundleUtil::firstBundle()) {
        EventStatics::LoadSomethingPrerequisites();  // reads the tables of EventStatics
        // The first bundle has newer versions of some tables. They are read again when they are next needed.
        ConfigManager::instance()->UnloadStaticSelling();
        ConfigManager::instance()->UnloadConfigList();
    }
    DoDownloadSkinEarly();
    EventStatics::LoadCDNGuns();  // downloads the guns that FirstBundle lists
    if (!BundleUtil::WeatherBundle()) co_await DownloadWeatherBundle();
}

// In spite of its name this downloads nothing, as the bundle comes with the game.
engine::Routine<> DSystem::DownloadWeatherBundle() {
    BundleUtil::WeatherBundle() = engine::ContentBundle::BuiltIn("EnvironmentFx.qzobj");
    co_return;
}

// ---- Guns and skins

BundleNames DSystem::EquippedGunBundles() const {
    BundleNames names;
    for (const int slot : kGunSlots) {
        const auto [gun, skin] = GunInSlot(*userData, slot);
        if (!gun.empty()) names.push_back(gun);
        if (skin > 0) names.push_back(GunSkinManager::LookName(gun, skin));
    }
    return names;
}

std::string DSystem::EquippedGunsText() const {
    const auto text = [this](int slot) {
        const auto [gun, skin] = GunInSlot(*userData, slot);
        return gun.empty() ? gun : gun + "_" + std::to_string(skin);
    };
    return text(kGunSlots[0]) + "|" + text(kGunSlots[1]);
}

void DSystem::RequestDownloadEquipedGun() {
    for (const std::string& name : EquippedGunBundles()) PushToWaitingDownloadEarly(name);
}

bool DSystem::IsEquippedGunCache() const {
    return std::ranges::all_of(EquippedGunBundles(),
                               [](const auto& name) { return Downloads().IsBundleCached(BundleFile(name)); });
}

// Downloads the skin, and lists it for a second try in DoDownloadSkinEarly. With `silent`, both also try
// while the game is offline.
void DSystem::PushToWaitingDownloadEarly(const std::string& sprite, SkinArrived success, SkinFailed failure) {
    BundleNames& early = contentRequests->listSkinRequestDownloadEarly;
    if (!IsListed(early, sprite)) early.push_back(sprite);
    RequestDownloadSkinFromCDN(sprite, std::move(success), std::move(failure), /*silent=*/true);
}

void DSystem::DoDownloadSkinEarly() {
    for (const std::string& sprite : BundleNames(contentRequests->listSkinRequestDownloadEarly))
        RequestDownloadSkinFromCDN(sprite, {}, {}, /*silent=*/true);
}

// Whether the skin's picture is in memory, and the bundle of its skill, if the skin has one.
bool DSystem::IsSkinInCache(const std::string& sprite) const {
    return SkillBundleOfSkin(sprite).empty() && BundleUtil::allSpriteFromCDN().contains(sprite);
}

void DSystem::RequestDownloadSkinFromCDN(const std::string& sprite, SkinArrived success, SkinFailed failure,
                                         bool silent) {
    const SpriteAnswers answers{std::move(success), std::move(failure)};
    if (auto* waiting = contentRequests->skinOnDownloadProcess.Find(sprite)) {
        if (answers.success) waiting->push_back(answers);
        // `failure` runs now, as the download already runs for another caller. Its end is reported, too.
        return answers.Fail(kOnItsWay);
    }
    // A skin that is loaded already also counts as "not requested": its caller uses what BundleUtil has.
    const bool isLoaded = IsSkinInCache(sprite);
    if (isLoaded || !(silent || isNetworkAvailable() || Downloads().IsBundleCached(BundleFile(sprite))))
        return answers.Fail(kNotRequested);
    contentRequests->skinOnDownloadProcess[sprite].push_back(answers);
    StartRoutine(DownloadSkin(sprite));
}

// Loads the picture and the materials, and answers all callers. Afterwards the bundle of the skin's skill is
// loaded, and for a skin ("AK47_2") also that of the gun itself ("AK47").
engine::Routine<> DSystem::DownloadSkin(std::string sprite) {
    const BundleUtil::Bundle bundle = co_await FetchBundle(sprite);
    const std::vector<SpriteAnswers> callers = contentRequests->skinOnDownloadProcess[sprite];
    contentRequests->skinOnDownloadProcess.erase(sprite);
    if (bundle) BundleUtil::PushSkinBundleToList(sprite, bundle);
    const auto picture = BundleUtil::LoadSkinSprite(bundle, sprite);
    if (!picture) {
        if (bundle) WarnOfMissingSprite(sprite);
        for (const SpriteAnswers& caller : callers) caller.Fail(kWillNotCome);
        co_return;
    }
    BundleUtil::allSpriteFromCDN()[sprite] = picture;
    KeepSkinMaterials(*bundle, DUtil::AntiSpace(sprite));
    for (const SpriteAnswers& caller : callers) caller.Succeed(sprite);

    co_await DownloadSkillBundle(SkillBundleOfSkin(sprite));
    const std::string gun = sprite.substr(0, sprite.find('_'));
    const bool isGunItself = gun == sprite;
    if (isGunItself) co_return;
    const BundleUtil::Bundle gunBundle = co_await FetchBundle(gun);
    if (gunBundle) BundleUtil::PushSkinBundleToList(gun, gunBundle);
}

void DSystem::RequestDownloadBundleFromCDNAndGetSprite(const std::string& bundle, const std::string& sprite,
                                                       SkinArrived success, SkinFailed failure, bool silent) {
    const auto answers =
        std::make_shared<SpriteAnswers>(SpriteAnswers{std::move(success), std::move(failure)});
    if (BundleUtil::allSpriteFromCDN().contains(sprite))
        answers->Fail(kNotRequested);
    else if (silent || isNetworkAvailable() || Downloads().IsBundleCached(BundleFile(bundle)))
        StartRoutine(DownloadBundleAndGetSprite(bundle, sprite, answers));
    else
        answers->Fail(kOffline);
}

engine::Routine<> DSystem::DownloadBundleAndGetSprite(std::string bundle, std::string sprite,
                                                      std::shared_ptr<SpriteAnswers> answers) {
    const BundleUtil::Bundle content = co_await FetchBundle(bundle);
    if (const auto picture = content ? content->Load<engine::Picture>(sprite) : nullptr) {
        BundleUtil::allSpriteFromCDN()[sprite] = picture;
        answers->Succeed(sprite);
    } else {
        WarnOfMissingSprite(bundle);
        answers->Fail(kWillNotCome);
    }
}

// The gun's model comes with the game, or its bundle is loaded.
bool DSystem::IsBasicGunLoaded(const std::string& gun) const {
    const ItemConfig* item = ConfigManager::instance()->configItem()->GetConfigByName(gun);
    const auto* look =
        item ? ConfigManager::instance()->configWeaponAnim()->GetConfigGunByID(item->idItem) : nullptr;
    return (look && engine::Resources::Text(look->modelName)) || BundleUtil::IsSkinBundleAvailable(gun);
}

bool DSystem::IsGunSkinLoaded(const std::string& skin) const {
    return BundleUtil::IsSkinBundleAvailable(skin);
}

// Loads the bundle with the skill of a gun's skin, a glove or a drone, if it has one that is not loaded yet.
void DSystem::CheckDownloadSkillBundle(const std::string& skin) {
    for (auto* bundles : {&BundleUtil::weaponSkinHaveSkillBunlde(), &BundleUtil::gloveHaveSkillBundle(),
                          &BundleUtil::droneHaveSkillBundle()}) {
        const std::string* bundle = bundles->Find(skin);
        if (!bundle || bundle->empty() || IsListed(BundleUtil::skillBundleCached(), *bundle)) continue;
        StartRoutine(DownloadSkillBundle(*bundle));
        return;
    }
}

engine::Routine<> DSystem::DownloadSkillBundle(std::string bundle) {
    if (bundle.empty()) co_return;
    const BundleUtil::Bundle content = co_await FetchBundle(bundle);
    if (!content || IsListed(BundleUtil::skillBundleCached(), bundle)) co_return;
    BundleUtil::skillBundleCached().push_back(bundle);
    BundleUtil::PushSkillBundleToList(content);
}

// ---- Enemies

// Notes in `AllZbTypeInBattle` which kinds of enemies the player's next battle has. Screens also ask about
// later battles: those calls come without `first`, and change nothing.
void DSystem::GetAllZbTypeInBattle(const BattleConfig& battle,
                                   const std::vector<ConfigMissionRecord*>& records, bool first) {
    if (!first) return;
    AllZbTypeInBattle.clear();
    const auto add = [this](int zombieId) {
        ConfigManager& tables = *ConfigManager::instance();
        const ZombieRecord* zombie = tables.configZombie()->GetZombieRecord(zombieId);
        if (!zombie) zombie = tables.configZombieRaidBoss()->GetZombieRecord(zombieId);
        if (zombie && !IsOneOf(ZombieModel{zombie->zombieType}, AllZbTypeInBattle))
            AllZbTypeInBattle.push_back(ZombieModel{zombie->zombieType});
    };
    if (battle.bossID != 0) add(battle.bossID);
    for (const ConfigMissionRecord* record : records) add(record->IDZombie);
}

// Gives the bundles that the battle's enemies still lack. `cached` gets those that are on this device.
BundleNames DSystem::GetZombieBunldeNeedDownload(const BattleConfig& battle, const ConfigMission& missions,
                                                 BundleNames& cached, bool first) {
    const ConfigZombie& zombies = *ConfigManager::instance()->configZombie();
    const auto records = missions.GetConfigByMission(battle.missionID);
    GetAllZbTypeInBattle(battle, records, first);
    BundleNames missing;
    cached.clear();
    for (const ConfigMissionRecord* record : records) {
        const ZombieRecord* zombie = zombies.GetZombieRecord(record->IDZombie);
        if (!zombie) continue;
        // Each enemy with gear adds the bundle again. Callers ignore repeated names.
        if (!zombie->EquipmentIDs.empty())
            (Downloads().IsBundleCachedShort(kGearBundle) ? cached : missing).push_back(kGearBundle);
        AddZombietoDownload(cached, missing, ZombieModel{zombie->zombieType});
    }
    const bool hasBoss = battle.bossID && !records.empty();
    if (const ZombieRecord* boss = hasBoss ? zombies.GetZombieRecord(battle.bossID) : nullptr)
        AddZombietoDownload(cached, missing, ZombieModel{boss->zombieType});
    const bool hasBeacons = battle.type == "C";
    if (hasBeacons && !IsListed(missing, kLowPolyBundle) && !Downloads().IsBundleCachedShort(kLowPolyBundle))
        missing.push_back(kLowPolyBundle);
    return missing;
}

// In spite of its name this downloads nothing. It adds the bundles of an enemy to `cached` or `missing`.
void DSystem::AddZombietoDownload(BundleNames& cached, BundleNames& missing, ZombieModel model) const {
    std::string bundle = ConfigManager::instance()->configZombie()->GetBundleName(model);
    const auto* bundleOfRaidBoss = DDefine::CDN_ZOMBIE_RAIDBOSS.Find(model);
    if (bundle.empty() && bundleOfRaidBoss) bundle = *bundleOfRaidBoss;
    const bool comesWithGame = bundle.empty();
    if (comesWithGame) return;
    SortByCache(bundle, cached, missing);
    SortByCache(ZombieNormalNew::AnimatorBundle, cached, missing);  // animations that several kinds share
}

// Loads the additional animations that enemies of the next battle need. At the moment no enemy needs any.
void DSystem::LoadCdnAnim() {
    for (const ZombieModel model : AllZbTypeInBattle)
        if (const auto* set = DDefine::MapAnimStateWithType.Find(model))
            AnimationLoader::instance()->Load(*set);
}

// ---- Scenes

bool DSystem::IsCachedScene(SceneID scene) const {
    const auto* record = ConfigManager::instance()->ConfigLoadScene()->GetConfigBySceneID(scene);
    return !record || record->BundleName.empty() || Downloads().IsBundleCachedShort(record->BundleName);
}

void DSystem::LoadOrDownloadSceneFromMission(const std::string& scene) {
    LoadSceneCoroutine = StartRoutine(LoadOrDownloadScene(scene));
}

// If the download fails, the scene is missing in `cdnSceneInRam`. The battle's load then ends, and tells the
// player.
engine::Routine<> DSystem::LoadOrDownloadScene(std::string scene) {
    if (OptimizeController::GetCurPerformance() == PerformanceType::LOW) CheckUnloadCDNSceneInRam(scene);
    const BundleUtil::Bundle bundle = co_await FetchBundle(scene);
    if (bundle) (*LoadedScenes::cdnSceneInRam)[scene] = true;
}

// Frees the memory of all downloaded scenes but `keep`.
void DSystem::CheckUnloadCDNSceneInRam(const std::string& keep) {
    // The loop needs a copy, because it removes entries from the map.
    for (const auto& [scene, isLoaded] : engine::OrderedMap(*LoadedScenes::cdnSceneInRam)) {
        if (scene == keep) continue;
        Downloads().FreeMemory(BundleFile(scene));
        LoadedScenes::cdnSceneInRam->erase(scene);
    }
}

// ---- A set of bundles

// A second call for the same files doesn't start another download, but its owner and callback replace the
// first ones.
void DSystem::DownloadBundles(engine::Ref<engine::SceneObject> owner, const BundleNames& files,
                              Action callback) {
    if (downloading && contentRequests->currentBundlenames != files) return;
    PrepareDownloadBundles(std::move(owner), files, std::move(callback));
    const bool wasDownloading = std::exchange(downloading, true);
    if (!wasDownloading) StartRoutine(DownloadBundlesCoroutine(files));
}

void DSystem::PrepareDownloadBundles(engine::Ref<engine::SceneObject> owner, const BundleNames& files,
                                     Action callback) {
    contentRequests->currentBundlenames = files;
    contentRequests->loadingOwner = std::move(owner);
    contentRequests->downloadBundlesCallback = std::move(callback);
}

engine::Routine<> DSystem::DownloadBundlesCoroutine(BundleNames files) {
    bool haveAllCome = true;
    for (const std::string& file : files) {
        co_await Downloads().WaitDownload(file);
        if (const auto bundle = Downloads().GetBundle(file))
            BundleUtil::PushSkinBundleToList(file, bundle);
        else
            haveAllCome = false;
    }
    downloading = false;
    const Action callback = std::exchange(contentRequests->downloadBundlesCallback, {});
    if (haveAllCome && contentRequests->loadingOwner && callback) callback();
}

// In spite of its name this is a file's name, and no address.
std::string DSystem::GetUrlEventBundle() const {
    return "EventBundles" + userData->lazyEventCDNSuffix + ".qzobj";
}

}  // namespace Orvale
