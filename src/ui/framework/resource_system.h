#pragma once

#include <memory>

#include "engine/data/content_bundle.h"
#include "engine/data/resources.h"
#include "engine/scene/asset.h"
#include "ui/framework/systems.h"

namespace PimLibs {

// The framework's way to assets: "Textures/Hero" is Hero in the bundle "textures" when that is loaded and has
// it. All others are built in, and so is everything until the system is set up.
class ResourceSystem : public SystemOf<ResourceSystem> {
public:
    void Setup() override { readsBundles = true; }

    template <class T>
    static engine::Ref<T> Load(std::string_view path) {
        if (const auto bundle = LoadedBundle(path))
            if (const auto asset = bundle->Load<T>(path.substr(path.rfind('/') + 1))) return asset;
        return engine::Assets::Load<T>(path);
    }
    static std::optional<std::string> LoadBytes(std::string_view path) {
        return engine::Resources::Bytes(path, ".txt");
    }

private:
    static std::shared_ptr<const engine::ContentBundle> LoadedBundle(std::string_view path);

    bool readsBundles = false;
};

}  // namespace PimLibs
