#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/ordered_map.h"
#include "engine/data/content_bundle.h"
#include "engine/render/material.h"
#include "engine/scene/template.h"

namespace engine {
class Clip;
class SoundClip;
}  // namespace engine

namespace Orvale {

// The content bundles that are loaded, and what the game takes out of them. Bundles are named without their
// suffix here. Whatever is missing, bundle or asset, is absent and no error.
class BundleUtil {
public:
    using Bundle = std::shared_ptr<const engine::ContentBundle>;
    template <class T>
    using ByName = engine::OrderedMap<std::string, T>;

    // ---- Tables and what the start needs
    static Bundle& binaryController();  // the first place where tables are looked for
    static Bundle& firstBundle();       // newer tables, and what the start needs
    static Bundle& abBundles2024();     // the variants of tables that A/B tests compare
    static Bundle& abBundles();         // data of events, used while requestLoadFromBundles is set
    static Bundle& WeatherBundle();
    static bool& requestLoadFromBundles();
    static bool IsLoadFromBundle() { return requestLoadFromBundles() && abBundles(); }
    static void LoadDefaultConfig() {}  // there is nothing to load when the registry of tables starts
    static void LoadSkinConfig(bool reload);

    // ---- By path: paths that begin with "DataEvents" name what comes in bundles
    static engine::Ref<engine::Material> LoadMaterial(std::string_view path, bool loadFromAB = false,
                                                      const std::string& bundleName = {});
    static engine::Ref<engine::Material> LoadDroneMaterial(std::string_view path);
    static engine::Ref<engine::Picture> LoadTexture(std::string_view path);
    static engine::TemplateRef LoadGameObject(std::string_view path, const std::string& gunBundleName = {});

    // ---- Guns and skins, once DSystem::RequestDownloadSkinFromCDN has brought their bundles
    static ByName<Bundle>& gunSkinBundles();
    static void PushSkinBundleToList(const std::string& name, Bundle bundle);  // the first of a name stays
    static bool IsSkinBundleAvailable(std::string_view name) { return gunSkinBundles().contains(name); }
    static std::string GetGunOverride(const std::string& gunName);  // under which its assets are stored
    static engine::TemplateRef GetGameObjFromGunBundle(std::string_view gunBundleName, std::string_view name);
    // "Guns/AK47/AK47" gives the template "AK47_model" of the bundle "AK47".
    static engine::TemplateRef GetGunModelFromGunBundle(std::string_view modelPath,
                                                        std::string_view extraName = {});
    // "AK47/HandIdle" or "Guns/AK47/HandIdle" give a copy of that clip of the bundle "AK47".
    static engine::Ref<engine::Clip> GetGunAnimClipFromGunBundle(std::string_view clipPath);
    static engine::Ref<engine::SoundClip> GetGunSoundFromGunBundle(std::string_view modelName,
                                                                   std::string_view audioPath);
    static std::vector<engine::Ref<engine::SoundClip>> GetAllAudioClips(std::string_view modelName);
    static engine::Ref<engine::Picture> LoadSkinSprite(const Bundle& bundle, const std::string& spriteName);
    // The glow that a skin has on screens.
    static engine::TemplateRef LoadParticleUIGun(std::string_view picName, int skinIndex);
    static engine::TemplateRef LoadParticleUIGlove(std::string_view picName);
    static ByName<engine::Ref<engine::Picture>>& allSpriteFromCDN();
    static ByName<engine::Ref<engine::Material>>& allMaterialSkins();

    // ---- Skills. The bundle that a skin needs, by the gun's picture name, "_" and the skin's index.
    static ByName<std::string>& weaponSkinHaveSkillBunlde();
    static ByName<std::string>& gloveHaveSkillBundle();
    static ByName<std::string>& droneHaveSkillBundle();
    static std::vector<std::string>& skillBundleCached();
    static void PushSkillBundleToList(Bundle bundle);
    static engine::TemplateRef LoadSkillGameObject(const std::string& bundleName, std::string_view filePath) {
        return LoadGameObjectFromBundle(bundleName, filePath);
    }

    // ---- Enemies. These ask for a bundle that is not there: a packaged or cached one comes at once, for
    // others the caller asks again later.
    static engine::TemplateRef LoadGameObjectFromBundle(const std::string& bundleName,
                                                        std::string_view filePath);
    template <class T>
    static engine::Ref<T> LoadObjectFromBundle(const std::string& bundleName, std::string_view filePath) {
        const Bundle bundle = RequestBundle(bundleName);
        return bundle ? bundle->Load<T>(filePath) : nullptr;
    }
    static Bundle RequestBundle(const std::string& bundleName);
    static engine::Ref<engine::SoundClip> GetZombieSoundFromGunBundle(std::string_view bundleName,
                                                                      std::string_view clipName);
    static void UnloadBundleZombie(const std::string& bundleName);

    static void ClearCache();  // of guns, skins, skills and enemies, with all that was taken from them
};

}  // namespace Orvale
