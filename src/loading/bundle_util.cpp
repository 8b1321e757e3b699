#include "loading/bundle_util.h"

#include "config/config_manager.h"
#include "core/is_one_of.h"
#include "core/util/parsing.h"
#include "engine/animation/clip.h"
#include "engine/audio/sound_clip.h"
#include "engine/core/per_run.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/extensions.h"
#include "game/helpers/scene_tools.h"
#include "liveops/event_statics.h"
#include "loading/download_manager.h"
#include "services/analytics/firebase_crashlytics.h"

namespace Orvale {

namespace {

using engine::Material, engine::Picture, engine::Ref, engine::SoundClip, engine::Template,
    engine::TemplateRef;
using Bundle = BundleUtil::Bundle;

constexpr std::string_view kEventDataFolder = "DataEvents";  // paths in this folder name assets in bundles
// Guns whose pictures and models have the name of another gun, and that name.
constexpr std::pair<std::string_view, std::string_view> gunSpriteOverride[] = {{"Magnum", "DualMagnum"}};

// The header explains these fields at the functions that return them.
struct LoadedBundles {
    Bundle binaryController, first, variants, events, weather;
    bool useEvents = false;
    BundleUtil::ByName<std::string> skillsOfSkins, skillsOfGloves, skillsOfDrones;
    BundleUtil::ByName<Bundle> gunSkins;
    BundleUtil::ByName<Bundle> abRegionZombie;  // loaded by RequestBundle, mostly for enemies
    BundleUtil::ByName<Ref<Picture>> sprites;
    BundleUtil::ByName<Ref<Material>> materials;
    std::vector<std::string> skillNames;  // see skillBundleCached
    std::vector<Bundle> skillBundles;
};
engine::PerRun<LoadedBundles> loadedBundles;

std::string_view AssetNameOf(std::string_view path) { return path.substr(path.rfind('/') + 1); }

Bundle HeldBundle(const BundleUtil::ByName<Bundle>& bundles, std::string_view name) {
    const Bundle* bundle = bundles.Find(name);
    return bundle ? *bundle : nullptr;
}
Bundle GunBundle(std::string_view name) { return HeldBundle(loadedBundles->gunSkins, name); }

// Null unless the bundle is loaded. Extensions::assetBundle returns the bundle that is passed to it, and
// keeps the bundle in memory.
Bundle FinishedBundle(const std::string& name) {
    const auto transfer = DownloadManager::Instance()->GetWWW(name + ".qzobj");
    return transfer ? Extensions::assetBundle(transfer->Url(), transfer->Bundle()) : nullptr;
}

Bundle EventBundle() { return BundleUtil::IsLoadFromBundle() ? BundleUtil::abBundles() : nullptr; }

// The bundle of the skin that has this effect. AntiSpace removes spaces, which names of bundles never have.
Bundle SkinEffectBundle(std::string_view effect) {
    const std::string* bundleName = EventStatics::skinEffectDataInfo->Find(effect);
    return bundleName ? FinishedBundle(DUtil::AntiSpace(*bundleName)) : nullptr;
}

// In the bundles of these guns, the names of materials contain "Diff": the skin AK47_2 has the material
// "AK47_Diff_2".
constexpr std::string_view kGunsWithDiffMaterials[] = {"P90", "AK47"};

// Null if there is no bundle, or if the bundle has no such asset.
template <class T>
Ref<T> TakeFrom(const Bundle& bundle, std::string_view name) {
    return bundle ? bundle->Load<T>(name) : nullptr;
}

// Also changes the particles in the bundle, so that they look right in each weather.
TemplateRef TakeForAnyWeather(const Bundle& bundle, std::string_view name) {
    if (bundle) DUtil::ReplaceShaderForWeather(*bundle);
    return TakeFrom<Template>(bundle, name);
}

}  // namespace

Bundle& BundleUtil::binaryController() { return loadedBundles->binaryController; }
Bundle& BundleUtil::firstBundle() { return loadedBundles->first; }
Bundle& BundleUtil::abBundles2024() { return loadedBundles->variants; }
Bundle& BundleUtil::abBundles() { return loadedBundles->events; }
Bundle& BundleUtil::WeatherBundle() { return loadedBundles->weather; }
bool& BundleUtil::requestLoadFromBundles() { return loadedBundles->useEvents; }
BundleUtil::ByName<Bundle>& BundleUtil::gunSkinBundles() { return loadedBundles->gunSkins; }
BundleUtil::ByName<Ref<Picture>>& BundleUtil::allSpriteFromCDN() { return loadedBundles->sprites; }
BundleUtil::ByName<Ref<Material>>& BundleUtil::allMaterialSkins() { return loadedBundles->materials; }
BundleUtil::ByName<std::string>& BundleUtil::weaponSkinHaveSkillBunlde() {
    return loadedBundles->skillsOfSkins;
}
BundleUtil::ByName<std::string>& BundleUtil::gloveHaveSkillBundle() { return loadedBundles->skillsOfGloves; }
BundleUtil::ByName<std::string>& BundleUtil::droneHaveSkillBundle() { return loadedBundles->skillsOfDrones; }
std::vector<std::string>& BundleUtil::skillBundleCached() { return loadedBundles->skillNames; }

void BundleUtil::LoadSkinConfig(bool reload) {
    if (reload) ConfigManager::instance()->UnLoadConfigsInList({"_configItemSkin", "_configHandSkin"});
}

// ---- Assets by their path

Ref<Material> BundleUtil::LoadMaterial(std::string_view path, bool loadFromAB,
                                       const std::string& bundleName) {
    const bool isInBundle = path.starts_with(kEventDataFolder) && (!loadFromAB || IsLoadFromBundle());
    if (!isInBundle) return engine::Assets::Load<Material>(path);
    std::string name(AssetNameOf(path));
    if (loadFromAB) return abBundles()->Load<Material>(name);
    const auto parts = engine::Split(name, "_");
    if (parts.size() == 2 && IsOneOf(parts[0], kGunsWithDiffMaterials)) name = parts[0] + "_Diff_" + parts[1];
    return TakeFrom<Material>(GunBundle(bundleName), name);
}

Ref<Material> BundleUtil::LoadDroneMaterial(std::string_view path) {
    const Ref<Material>* ofSkin = allMaterialSkins().Find(AssetNameOf(path));
    return ofSkin ? *ofSkin : engine::Assets::Load<Material>(path);
}

Ref<Picture> BundleUtil::LoadTexture(std::string_view path) {
    if (!path.starts_with(kEventDataFolder)) return Picture::Named(path);
    const std::string_view name = AssetNameOf(path);
    const Ref<Picture> eventPicture = TakeFrom<Picture>(EventBundle(), name);
    return eventPicture ? eventPicture : TakeFrom<Picture>(SkinEffectBundle(name), name);
}

TemplateRef BundleUtil::LoadGameObject(std::string_view path, const std::string& gunBundleName) {
    const std::string_view name = AssetNameOf(path);
    TemplateRef found = GetGameObjFromGunBundle(gunBundleName, name);
    if (!found) found = TakeFrom<Template>(EventBundle(), name);
    if (!found) found = TakeForAnyWeather(SkinEffectBundle(name), name);
    return found ? found : Template::Named(path);
}

// ---- Guns and skins

void BundleUtil::PushSkinBundleToList(const std::string& name, Bundle bundle) {
    const std::string key = engine::Replace(name, ".qzobj", "");
    if (!IsSkinBundleAvailable(key)) gunSkinBundles()[key] = std::move(bundle);
}

std::string BundleUtil::GetGunOverride(const std::string& gunName) {
    for (const auto& [gun, storedAs] : gunSpriteOverride)
        if (gun == gunName) return std::string(storedAs);
    return gunName;
}

TemplateRef BundleUtil::GetGameObjFromGunBundle(std::string_view gunBundleName, std::string_view name) {
    return TakeFrom<Template>(GunBundle(gunBundleName), name);
}

TemplateRef BundleUtil::GetGunModelFromGunBundle(std::string_view modelPath, std::string_view extraName) {
    const std::string gun(AssetNameOf(modelPath));
    return TakeForAnyWeather(GunBundle(gun), GetGunOverride(gun) + std::string(extraName) + "_model");
}

Ref<engine::Clip> BundleUtil::GetGunAnimClipFromGunBundle(std::string_view clipPath) {
    const auto parts = engine::Split(clipPath, "/");
    if (parts.size() < 2) return nullptr;
    // The gun's name is the second part of "Guns/AK47/HandIdle", but the first part of "AK47/HandIdle".
    const Bundle bundle = GunBundle(parts[1]) ? GunBundle(parts[1]) : GunBundle(parts[0]);
    const auto clip = TakeFrom<engine::Clip>(bundle, parts.back());
    return clip ? engine::Assets::Reread(*clip) : nullptr;
}

Ref<SoundClip> BundleUtil::GetGunSoundFromGunBundle(std::string_view modelName, std::string_view audioPath) {
    return TakeFrom<SoundClip>(GunBundle(modelName), AssetNameOf(audioPath));
}

std::vector<Ref<SoundClip>> BundleUtil::GetAllAudioClips(std::string_view modelName) {
    const Bundle bundle = GunBundle(modelName);
    return bundle ? bundle->LoadAll<SoundClip>() : std::vector<Ref<SoundClip>>();
}

// The picture of the skin "Magnum_2" is called "DualMagnum_2" (see gunSpriteOverride).
Ref<Picture> BundleUtil::LoadSkinSprite(const Bundle& bundle, const std::string& spriteName) {
    for (const auto& [gun, storedAs] : gunSpriteOverride)
        if (const auto sprite = TakeFrom<Picture>(bundle, engine::Replace(spriteName, gun, storedAs)))
            return sprite;
    return TakeFrom<Picture>(bundle, spriteName);
}

// In spite of its name, LoadParticleUIGlove finds the particles of any skin by the skin's full name.
TemplateRef BundleUtil::LoadParticleUIGun(std::string_view picName, int skinIndex) {
    return LoadParticleUIGlove(std::string(picName) + "_" + std::to_string(skinIndex));
}

TemplateRef BundleUtil::LoadParticleUIGlove(std::string_view picName) {
    return TakeFrom<Template>(FinishedBundle(DUtil::AntiSpace(picName)), std::string(picName) + "_par");
}

// ---- Skills and enemies

void BundleUtil::PushSkillBundleToList(Bundle bundle) {
    auto& held = loadedBundles->skillBundles;
    if (!IsOneOf(bundle, held)) held.push_back(std::move(bundle));
}

Bundle BundleUtil::RequestBundle(const std::string& bundleName) {
    for (const Bundle& skill : loadedBundles->skillBundles)
        if (skill->Name() == bundleName + ".qzobj") return skill;
    if (const Bundle held = HeldBundle(loadedBundles->abRegionZombie, bundleName)) return held;
    const auto& downloads = DownloadManager::Instance();
    const bool isOnline = DSystem::instance() && DSystem::instance()->isNetworkAvailable();
    if (!downloads->IsBundleCachedShort(bundleName)) {
        FirebaseCrashlytics::Log("LoadGameObjectFromBundle !isBundleCached " + bundleName);
        if (!isOnline) return nullptr;
    }
    // If the bundle is on the device, StartDownload loads it at once. A download takes longer, so the result
    // is null for now.
    downloads->StartDownload(bundleName + ".qzobj");
    const Bundle bundle = FinishedBundle(bundleName);
    if (bundle) loadedBundles->abRegionZombie[bundleName] = bundle;
    return bundle;
}

TemplateRef BundleUtil::LoadGameObjectFromBundle(const std::string& bundleName, std::string_view filePath) {
    const Bundle bundle = RequestBundle(bundleName);
    const TemplateRef found = TakeForAnyWeather(bundle, filePath);
    if (!found)
        FirebaseCrashlytics::Log("LoadGameObjectFromBundle " +
                                 std::string(bundle ? "bundle.LoadAsset null " : "www NULL ") + bundleName);
    return found;
}

Ref<SoundClip> BundleUtil::GetZombieSoundFromGunBundle(std::string_view bundleName,
                                                       std::string_view clipName) {
    return TakeFrom<SoundClip>(HeldBundle(loadedBundles->abRegionZombie, bundleName), clipName);
}

void BundleUtil::UnloadBundleZombie(const std::string& bundleName) {
    const bool wasLoaded = loadedBundles->abRegionZombie.erase(bundleName);
    if (!wasLoaded) return;
    FirebaseCrashlytics::Log("UnloadBundleZombie " + bundleName);
    DownloadManager::Instance()->FreeMemory(bundleName + ".qzobj");
}

void BundleUtil::ClearCache() {
    FirebaseCrashlytics::Log("ClearCache");
    allSpriteFromCDN().clear();
    allMaterialSkins().clear();
    constexpr bool kWithAssets = true;  // destroys the assets that were loaded from the bundle, too
    for (const auto& [name, bundle] : std::exchange(loadedBundles->gunSkins, {})) bundle->Unload(kWithAssets);
    for (const Bundle& bundle : std::exchange(loadedBundles->skillBundles, {})) bundle->Unload(kWithAssets);
    for (const auto& [name, bundle] : std::exchange(loadedBundles->abRegionZombie, {}))
        bundle->Unload(kWithAssets);
}

}  // namespace Orvale
