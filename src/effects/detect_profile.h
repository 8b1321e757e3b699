#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

// Shows the objects of `ListOptimize` on slow devices, and those of `ListDefault` on all other devices.
class DetectProfile : public engine::Component {
    DESCRIBED(engine::Component)
    void OnEnable() override;

    std::vector<engine::Ref<engine::SceneObject>> ListDefault, ListOptimize;
};

}  // namespace Orvale
