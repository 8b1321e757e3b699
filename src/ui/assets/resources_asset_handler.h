#pragma once

#include "engine/render/picture_atlas.h"

namespace Orvale {

struct ResourcesAssetHandler {
    static engine::Ref<engine::PictureAtlas> LoadAtlas(std::string_view name) {  // absent when there is none
        return engine::PictureAtlas::Named("UAtlas/" + std::string(name));
    }
};

}  // namespace Orvale
