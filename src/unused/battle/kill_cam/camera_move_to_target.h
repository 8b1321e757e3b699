#pragma once

#include <functional>

#include "engine/scene/component.h"

namespace Orvale {

// A plainer kill-cam: moves its object to a place, and rests there for a second. By real time.
class CameraMoveToTarget : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Callback = std::function<void(float seconds)>;
    void Move(engine::Vec3 position, const engine::Rotation& turn, Callback prepare, Callback collide);

private:
    float moveTime = 3.5f, waitTimeToComplete = 3.25f;
};

}  // namespace Orvale
