#pragma once

#include <vector>

#include "zombies/cuts/zur_decals_projector.h"

namespace Orvale {

// For developers: click on any of several moving bodies, and see the holes go with them.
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
