#pragma once

#include <vector>

#include "engine/render/material.h"
#include "engine/scene/component.h"

namespace Orvale {

// Saves memory on the world map: the materials in `mapsMaterial` lose their pictures a second after the map
// has loaded.
class BoTextureDu : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct reloadTexture {
        DESCRIBED_RECORD()
        engine::Ref<engine::Picture> texturePath;    // the picture itself, not a path
        engine::Ref<engine::Material> fromMaterial;  // the material that gets the picture back
    };

    void boTexture1();             // removes the pictures after a second
    void reloadTextureWhenNeed();  // gives the materials in `mapNeedReload` their pictures back

private:
    void Unload();

    std::vector<engine::Ref<engine::Material>> mapsMaterial;
    std::vector<reloadTexture> mapNeedReload;
    bool enableUnload = true;  // without this, boTexture1 does nothing
};

}  // namespace Orvale
