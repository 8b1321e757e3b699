#pragma once

#include <functional>

#include "core/paths/d_route.h"

namespace Orvale {

// Moves its object along a route, once.
class MovingOnDRoute : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Ref<DRoute> Route;
    float Speed = 0;  // metres a second
    std::function<void()> OnFinishedDRoute;
    bool Rotate = true;      // turns with the route
    bool AutoBrake = false;  // starts from rest, and brakes on the last tenth
    float MinSpeed = 0;      // that braking keeps; above 0, or it never arrives
    float Accelerate = 0;    // and brake, metres a second squared

private:
    void OnFrame() override;
    float NextSpeed(float deltaTime);

    float RouteFactor = 0;  // how far it has come, to 1
    float curSpeed = 0;
};

}  // namespace Orvale
