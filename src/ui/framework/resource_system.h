#pragma once

#include "engine/data/resources.h"
#include "engine/scene/asset.h"
#include "engine/text/text.h"
#include "ui/framework/bundle_system.h"

namespace PimLibs {

// The framework's way to assets: "Textures/Hero" is Hero in the bundle "textures" when that is loaded and has
// it. All others are built in, and so is everything until the system is set up.
class ResourceSystem : public SystemOf<ResourceSystem> {
public:
    void Setup() override { bundles = BundleSystem::Instance(); }

    template <class T>
    static engine::Ref<T> Load(std::string_view path) {
        if (Instance() && Instance()->bundles && path.find('/') != path.npos) {
            const std::string bundle = engine::ToLower(path.substr(0, path.find('/')));
            if (const auto& loaded = Instance()->bundles->GetBundle(bundle).Value)
                if (const auto asset = loaded->Load<T>(path.substr(path.rfind('/') + 1))) return asset;
        }
        return engine::Assets::Load<T>(path);
    }
    static std::optional<std::string> LoadBytes(std::string_view path) {
        return engine::Resources::Bytes(path, ".txt");
    }

private:
    BundleSystem* bundles = nullptr;
};

}  // namespace PimLibs
