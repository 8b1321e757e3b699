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

// Keeps the loaded content bundles (folders of assets that can be downloaded), and finds models, pictures,
// clips and sounds in them. All functions take the name of a bundle without the suffix ".qzobj". They return
// null when the bundle or the asset is missing, which is no error.
class BundleUtil {
public:
    using Bundle = std::shared_ptr<const engine::ContentBundle>;
    template <class T>
    using ByName = engine::OrderedMap<std::string, T>;

    // ---- Bundles with tables
    static Bundle& binaryController();  // tables are looked for here first; only tests set it
    static Bundle& firstBundle();       // newer versions of some tables, and lists of bundles
    static Bundle& abBundles2024();     // the variants of tables that A/B tests compare
    static Bundle& WeatherBundle();     // the effects of the weather
    // Tables and assets of events. Nothing sets these two at the moment, so IsLoadFromBundle is always false.
    static Bundle& abBundles();
    static bool& requestLoadFromBundles();
    static bool IsLoadFromBundle() { return requestLoadFromBundles() && abBundles(); }
    static void LoadDefaultConfig() {}  // does nothing: each table is loaded when it is first read
    // In spite of its name, loads nothing: with `reload` the next read of the skin tables loads them anew.
    static void LoadSkinConfig(bool reload);

    // ---- Assets by their path. In bundles, an asset is found by the last part of the path alone.

    // A path that begins with "DataEvents" names a material in a bundle: in the gun skin's bundle
    // `bundleName`, or with `loadFromAB` in abBundles(). All other paths name materials in assets/. While
    // IsLoadFromBundle is false, `loadFromAB` also looks in assets/.
    static engine::Ref<engine::Material> LoadMaterial(std::string_view path, bool loadFromAB = false,
                                                      const std::string& bundleName = {});
    // The material of a downloaded skin if there is one of this name, or else the one in assets/.
    static engine::Ref<engine::Material> LoadDroneMaterial(std::string_view path);
    // A path that begins with "DataEvents" names a picture in the events' bundle, or in the bundle of the
    // skin that has an effect with this picture.
    static engine::Ref<engine::Picture> LoadTexture(std::string_view path);
    // Looks in the gun's bundle, then in the events' bundle, then in the bundle of the skin that has an
    // effect of this name, and last in assets/.
    static engine::TemplateRef LoadGameObject(std::string_view path, const std::string& gunBundleName = {});

    // ---- Guns and skins. DSystem::RequestDownloadSkinFromCDN loads their bundles. The CDN in several names
    // is the content server.
    static ByName<Bundle>& gunSkinBundles();  // by the name of the gun or the skin
    // Does nothing when there already is a bundle of this name. The name may have the suffix.
    static void PushSkinBundleToList(const std::string& name, Bundle bundle);
    static bool IsSkinBundleAvailable(std::string_view name) { return gunSkinBundles().contains(name); }
    // The name that a gun has in the names of its assets: "DualMagnum" for "Magnum", the same name for
    // others.
    static std::string GetGunOverride(const std::string& gunName);
    // Finds a template by its own name. GetGunModelFromGunBundle finds the gun's model by the gun's path.
    static engine::TemplateRef GetGameObjFromGunBundle(std::string_view gunBundleName, std::string_view name);
    // "Guns/AK47/AK47" gives the template "AK47_model" of the bundle "AK47". With the extra name "_2" this is
    // "AK47_2_model".
    static engine::TemplateRef GetGunModelFromGunBundle(std::string_view modelPath,
                                                        std::string_view extraName = {});
    // Both "AK47/HandIdle" and "Guns/AK47/HandIdle" name the clip "HandIdle" in the bundle "AK47". The result
    // is a copy, which the caller may change.
    static engine::Ref<engine::Clip> GetGunAnimClipFromGunBundle(std::string_view clipPath);
    // In the next two, `modelName` is the name of the gun's bundle.
    static engine::Ref<engine::SoundClip> GetGunSoundFromGunBundle(std::string_view modelName,
                                                                   std::string_view audioPath);
    static std::vector<engine::Ref<engine::SoundClip>> GetAllAudioClips(std::string_view modelName);
    // The picture of a skin, by the skin's full name such as "AK47_2".
    static engine::Ref<engine::Picture> LoadSkinSprite(const Bundle& bundle, const std::string& spriteName);
    // The particles that shine around a skin on screens. The first function takes the gun's name and the
    // skin's number. In spite of its name, the second one works for all skins, by their full names
    // ("AK47_2").
    static engine::TemplateRef LoadParticleUIGun(std::string_view picName, int skinIndex);
    static engine::TemplateRef LoadParticleUIGlove(std::string_view picName);
    static ByName<engine::Ref<engine::Picture>>& allSpriteFromCDN();  // pictures from bundles, by their names
    static ByName<engine::Ref<engine::Material>>& allMaterialSkins();  // materials of skins, by their names

    // ---- Skills. Some skins have a skill of their own, whose effects are in another bundle.

    // These three give the skill's bundle by the name of the skin, such as "AK47_2". Those of gloves and
    // drones are empty, because no table fills them.
    static ByName<std::string>& weaponSkinHaveSkillBunlde();
    static ByName<std::string>& gloveHaveSkillBundle();
    static ByName<std::string>& droneHaveSkillBundle();
    static std::vector<std::string>& skillBundleCached();  // names of the loaded skill bundles
    static void PushSkillBundleToList(Bundle bundle);      // from now on, RequestBundle finds this bundle
    // Another name for LoadGameObjectFromBundle, which looks in the skill bundles first.
    static engine::TemplateRef LoadSkillGameObject(const std::string& bundleName, std::string_view filePath) {
        return LoadGameObjectFromBundle(bundleName, filePath);
    }

    // ---- Enemies, and everything else whose bundle is loaded when it is needed

    // The first three functions load the bundle if it is missing. If it must be downloaded first, they return
    // null, and the caller has to try again later. LoadGameObjectFromBundle is for templates, whose particles
    // it also adapts to the weather. LoadObjectFromBundle is for all other assets.
    static engine::TemplateRef LoadGameObjectFromBundle(const std::string& bundleName,
                                                        std::string_view filePath);
    template <class T>
    static engine::Ref<T> LoadObjectFromBundle(const std::string& bundleName, std::string_view filePath) {
        const Bundle bundle = RequestBundle(bundleName);
        return bundle ? bundle->Load<T>(filePath) : nullptr;
    }
    static Bundle RequestBundle(const std::string& bundleName);
    // In spite of its name, looks in the bundle of an enemy. Never loads the bundle.
    static engine::Ref<engine::SoundClip> GetZombieSoundFromGunBundle(std::string_view bundleName,
                                                                      std::string_view clipName);
    // Assets that were taken from the bundle stay.
    static void UnloadBundleZombie(const std::string& bundleName);

    // Unloads the bundles of guns, skins, skills and enemies. Assets that were downloaded with them are
    // destroyed, even if something still shows them. Only tests call this function.
    static void ClearCache();
};

}  // namespace Orvale
