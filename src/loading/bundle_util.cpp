#include "loading/bundle_util.h"

#include "engine/core/per_run.h"

namespace Orvale {

namespace {
struct LoadedBundles {
    BundleUtil::Bundle binaryController, first, variants, events;
    bool useEvents = false;
    engine::OrderedMap<std::string, std::string> skillsOfSkins, skillsOfGloves;
};
engine::PerRun<LoadedBundles> loadedBundles;
}  // namespace

BundleUtil::Bundle& BundleUtil::binaryController() { return loadedBundles->binaryController; }
BundleUtil::Bundle& BundleUtil::firstBundle() { return loadedBundles->first; }
BundleUtil::Bundle& BundleUtil::abBundles2024() { return loadedBundles->variants; }
BundleUtil::Bundle& BundleUtil::abBundles() { return loadedBundles->events; }
bool& BundleUtil::requestLoadFromBundles() { return loadedBundles->useEvents; }

engine::Ref<engine::Material> BundleUtil::LoadMaterial(std::string_view path) {
    if (path.starts_with("DataEvents")) return nullptr;  // those come with downloads
    return engine::Assets::Load<engine::Material>(path);
}

engine::TemplateRef BundleUtil::LoadParticleUIGun(std::string_view, int) { return nullptr; }

engine::OrderedMap<std::string, std::string>& BundleUtil::weaponSkinHaveSkillBunlde() {
    return loadedBundles->skillsOfSkins;
}
engine::OrderedMap<std::string, std::string>& BundleUtil::gloveHaveSkillBundle() {
    return loadedBundles->skillsOfGloves;
}

}  // namespace Orvale
