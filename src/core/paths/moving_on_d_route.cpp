/*
 * Turns speed into a share of the route's length in each frame, so 0.1 metres on a 20 metre route
 * adds 0.005 to RouteFactor.
 */
#include "core/paths/moving_on_d_route.h"

#include "engine/core/time.h"

namespace Orvale {

DESCRIBE(MovingOnDRoute, Route, Speed, Rotate, AutoBrake, MinSpeed, Accelerate)

void MovingOnDRoute::OnFrame() {
    const float deltaTime = engine::Time::Delta();
    RouteFactor = engine::Clamp01(RouteFactor + deltaTime * NextSpeed(deltaTime) / Route->GetLength());
    SetPosition(Route->GetPositionOnRoute(RouteFactor));
    if (Rotate) SetTurn(Route->GetOrientationOnRoute(RouteFactor));
    if (RouteFactor < 1) return;
    // Switching off comes first, so the callback already finds the component disabled.
    SetEnabled(false);
    if (OnFinishedDRoute) OnFinishedDRoute();
}

float MovingOnDRoute::NextSpeed(float deltaTime) {
    constexpr float kBrakeFrom = 0.9f;  // the part of the route after which braking begins
    if (!AutoBrake) return Speed;
    // The speed is compared before it changes, so it can pass Speed or MinSpeed by up to one
    // frame's step.
    if (RouteFactor < kBrakeFrom && curSpeed < Speed) curSpeed += deltaTime * Accelerate;
    if (RouteFactor >= kBrakeFrom && curSpeed > MinSpeed) curSpeed -= deltaTime * Accelerate;
    return curSpeed;
}

}  // namespace Orvale
