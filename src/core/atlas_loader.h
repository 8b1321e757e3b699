#pragma once

#include "engine/render/picture_atlas.h"
#include "engine/scene/component.h"

namespace Orvale {

// Hands the atlases that arrive in content bundles to whoever wants pictures out of them. Those that arrive
// before anybody asked wait.
class AtlasLoader : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Atlas = engine::Ref<engine::PictureAtlas>;

    static void CacheAtlasCDN(const Atlas& atlas);  // of a bundle that was just loaded
    static void CheckWaitAtlasLoad();
    static const std::vector<Atlas>& listAtlasWaitLoad();

private:
    void OnEnable() override;
    void OnDisable() override;
    void RequestAtlas(const std::string& tag, const engine::PictureAtlas::Delivery& deliver);
};

}  // namespace Orvale
