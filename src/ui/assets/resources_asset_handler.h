#pragma once

#include "engine/render/picture_atlas.h"

namespace Orvale {

// Finds the atlases that are built into the game, in assets/UAtlas.
struct ResourcesAssetHandler {
    static engine::Ref<engine::PictureAtlas> LoadAtlas(std::string_view name) {  // null if there is none
        return engine::PictureAtlas::Named("UAtlas/" + std::string(name));
    }
};

}  // namespace Orvale
