#pragma once

#include "engine/render/picture_atlas.h"
#include "engine/scene/component.h"

namespace Orvale {

// Gives the engine the picture atlases of downloaded content bundles. The engine asks for an atlas when a
// screen needs a picture that is not built in. Atlases that are loaded before the engine's first request have
// to wait.
class AtlasLoader : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Atlas = engine::Ref<engine::PictureAtlas>;

    static void CacheAtlasCDN(const Atlas& atlas);  // call this for each atlas of a bundle that was loaded
    static void CheckWaitAtlasLoad();               // delivers the waiting atlases, if the engine has asked
    static const std::vector<Atlas>& listAtlasWaitLoad();  // the atlases that wait

private:
    void OnEnable() override;
    void OnDisable() override;
    void RequestAtlas(const std::string& tag, const engine::PictureAtlas::Delivery& deliver);
};

}  // namespace Orvale
