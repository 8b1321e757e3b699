#pragma once

#include <vector>

#include "zombies/cuts/cache_mesh_collider.h"
#include "zombies/cuts/zur_decals_projector.h"

namespace Orvale {

// For developers: click on a moving body, and see the holes go with it.

// One body, and a cap around the last hole.
class TestScript : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::vector<engine::Vec3> listHistPos;  // of all clicks that met it

private:
    void OnSceneStart() override { renderer->SetThroughMask(mask); }
    void OnFrame() override;

    engine::Ref<engine::Solids> renderer;
    engine::Ref<HoleCap> holeCap;
    float bulletSize = 0.22f;
    ZURDecalsProjector::Mask mask = std::make_shared<engine::HoleMask>();
};

// Several bodies, without caps.
class TestScriptDetail : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::vector<ZURDecalsProjector::Mask> listTexture;  // of each body, from its first hole on

private:
    void OnSceneStart() override { listTexture.resize(listRenderer.size()); }
    void OnFrame() override;
    void OnDestroy() override;

    std::vector<engine::Ref<engine::Solids>> listRenderer;
    float bulletSize = 0.1f;
};

}  // namespace Orvale
