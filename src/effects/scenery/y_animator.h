#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Lets its object bob up and down.
class YAnimator : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override { normalPosition = Position(); }
    void OnFrame() override;

    float yOffset = 0;     // metres from the middle up and down
    float speed = 1;       // with 1, the object goes up and down once in 2 pi seconds
    float passedTime = 0;  // seconds times `speed`
    engine::Vec3 normalPosition;
};

}  // namespace Orvale
