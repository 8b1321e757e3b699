#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

// Shows one set of objects on slow machines and another one on all others.
class DetectProfile : public engine::Component {
    DESCRIBED(engine::Component)
    void OnEnable() override;

    std::vector<engine::Ref<engine::SceneObject>> ListDefault, ListOptimize;
};

}  // namespace Orvale
