#pragma once

#include <memory>
#include <string>

#include "engine/core/ordered_map.h"
#include "engine/data/content_bundle.h"
#include "engine/render/material.h"
#include "engine/scene/template.h"

namespace Orvale {

// The content bundles that are loaded, and what the game takes out of them.
class BundleUtil {
public:
    using Bundle = std::shared_ptr<const engine::ContentBundle>;

    static Bundle& binaryController();  // the first place where tables are looked for
    static Bundle& firstBundle();       // newer tables, and what the start needs
    static Bundle& abBundles2024();     // the variants of tables that A/B tests compare
    static Bundle& abBundles();         // data of events, used while requestLoadFromBundles is set
    static bool& requestLoadFromBundles();
    static bool IsLoadFromBundle() { return requestLoadFromBundles() && abBundles(); }

    // Absent when there is none.
    static engine::Ref<engine::Material> LoadMaterial(std::string_view path);
    // The glow that a gun's skin has on screens. It comes with a download.
    static engine::TemplateRef LoadParticleUIGun(std::string_view picName, int skinIndex);

    // The skill bundle that a gun's skin needs, by the gun's picture name, "_" and the skin's index.
    static engine::OrderedMap<std::string, std::string>& weaponSkinHaveSkillBunlde();
    static engine::OrderedMap<std::string, std::string>& gloveHaveSkillBundle();  // the same for gloves

    static void LoadDefaultConfig() {}  // there is nothing to load when the registry of tables starts
};

}  // namespace Orvale
