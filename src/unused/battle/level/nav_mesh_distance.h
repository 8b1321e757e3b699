#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// For a script: call NavMeshDistance.Measure, and print the two distances.
class NavMeshDistance : public engine::Component {
    DESCRIBED(engine::Component)
    void Measure();

    engine::Ref<engine::SceneObject> source, target;
    float directDistance = 0, groundDistance = 0;
};

}  // namespace Orvale
