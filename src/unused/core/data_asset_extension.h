#pragma once

#include "engine/core/log.h"
#include "engine/scene/asset.h"

namespace Orvale {

struct DataAssetExtension {
    // A copy of its own, to be changed. Without an original it is an empty one, and an error is logged.
    template <class T>
    static engine::Ref<T> Clone(const engine::Ref<T>& asset) {
        if (asset) return engine::Assets::Copy(*asset);
        engine::log::Error("There is no " + T::DescribedType().name + " to clone");
        return engine::Assets::Make<T>();
    }
};

}  // namespace Orvale
