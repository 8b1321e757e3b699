#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Bobs up and down.
class YAnimator : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override { normalPosition = Position(); }
    void OnFrame() override;

    float yOffset = 0, speed = 1, passedTime = 0;
    engine::Vec3 normalPosition;
};

}  // namespace Orvale
