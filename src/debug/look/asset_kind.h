#pragma once

#include <string_view>

#include "engine/data/value.h"

namespace Orvale::Look {

enum class AssetKind {
    Other,
    Scene,
    Template,
    Model,
    Skeleton,
    Clip,
    Controller,
    Particles,
    FigureLook,
    Icon,
    Shader,
    Material
};

// What a JSON file of assets/ is, by its folder or by what it says.
AssetKind KindOf(std::string_view path, const engine::Value& data);

}  // namespace Orvale::Look
