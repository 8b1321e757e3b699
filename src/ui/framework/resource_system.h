#pragma once

#include <memory>

#include "engine/data/content_bundle.h"
#include "engine/data/resources.h"
#include "engine/scene/asset.h"
#include "ui/framework/systems.h"

namespace PimLibs {

// Loads assets for the framework. "Textures/Hero" is first looked for in the bundle "textures", as the asset
// "Hero". If this bundle isn't loaded or lacks the asset, the path names a built-in asset. Before Setup, only
// built-in assets are found.
class ResourceSystem : public SystemOf<ResourceSystem> {
public:
    void Setup() override { readsBundles = true; }

    template <class T>
    static engine::Ref<T> Load(std::string_view path) {
        if (const auto bundle = LoadedBundle(path))
            if (const auto asset = bundle->Load<T>(path.substr(path.rfind('/') + 1))) return asset;
        return engine::Assets::Load<T>(path);
    }
    // The content of a built-in text file. Bundles are not searched.
    static std::optional<std::string> LoadBytes(std::string_view path) {
        return engine::Resources::Bytes(path, ".txt");
    }

private:
    static std::shared_ptr<const engine::ContentBundle> LoadedBundle(std::string_view path);

    bool readsBundles = false;
};

}  // namespace PimLibs
