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
    Clip,        // an animation
    Controller,  // the states of an animator
    Particles,
    FigureLook,  // colours a figure, for example when it burns
    Icon,
    Shader,
    Material
};

// Tells the kind of a JSON file in assets/ by its folder, or else by its content. `data` is the parsed file.
// `Other` stands for files that only a certain part of the game reads.
AssetKind KindOf(std::string_view path, const engine::Value& data);

}  // namespace Orvale::Look
