#pragma once

#include <functional>

#include "core/paths/d_route.h"

namespace Orvale {

// Moves its object along a route from the beginning to the end, and then switches itself off.
class MovingOnDRoute : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Ref<DRoute> Route;
    float Speed = 0;  // metres a second
    std::function<void()> OnFinishedDRoute;
    bool Rotate = true;  // whether the object turns with the route

    // With AutoBrake the object starts from rest, and slows down on the last tenth of the route.
    bool AutoBrake = false;
    float MinSpeed = 0;    // the speed at which braking ends; at 0 the object might never arrive
    float Accelerate = 0;  // metres a second squared, for speeding up and for braking

private:
    void OnFrame() override;
    float NextSpeed(float deltaTime);

    float RouteFactor = 0;  // the object's place on the route, from 0 to 1
    float curSpeed = 0;     // used only with AutoBrake
};

}  // namespace Orvale
