#pragma once

#include "engine/data/resources.h"
#include "engine/scene/asset.h"

namespace PimLibs {

// The framework's way to assets. It has no bundles of its own yet: all come from the built-in ones.
struct ResourceSystem {
    template <class T>
    static engine::Ref<T> Load(std::string_view path) {
        return engine::Assets::Load<T>(path);
    }
    static std::optional<std::string> LoadBytes(std::string_view path) {
        return engine::Resources::Bytes(path, ".txt");
    }
};

}  // namespace PimLibs
