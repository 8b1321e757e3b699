#pragma once

#include <vector>

#include "engine/render/material.h"
#include "engine/scene/component.h"

namespace Orvale {

// Lets go of the map's large pictures a second after it has loaded.
class BoTextureDu : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct reloadTexture {
        DESCRIBED_RECORD()
        engine::Ref<engine::Picture> texturePath;
        engine::Ref<engine::Material> fromMaterial;
    };

    void boTexture1();
    void reloadTextureWhenNeed();

private:
    void Unload();

    std::vector<engine::Ref<engine::Material>> mapsMaterial;
    std::vector<reloadTexture> mapNeedReload;
    bool enableUnload = true;
};

}  // namespace Orvale
