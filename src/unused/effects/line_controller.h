#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Keeps the line on its object on a part of the way between two points.
class LineController : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnFrame() override;

    engine::Ref<engine::SceneObject> startPoint, endPoint;
    float endPointDistance = 0;
};

}  // namespace Orvale
