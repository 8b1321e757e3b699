/*
 * Moves a camera in two modes. After StartMoving, OnFrame drifts it along each axis on its own,
 * speeding up, braking and turning at the edges of the box. FollowZombie stops the drift and notes
 * the place and the end of a shake, which the owner then drives by calling
 * UpdateMovingFollowZombie repeatedly. The range and speeds should be set before StartMoving,
 * which reads the box.
 */
#include "unused/player/camera_move_last_shot.h"

#include "engine/core/random.h"
#include "engine/core/time.h"

namespace Orvale {

using namespace engine;

DESCRIBE(CameraMoveLastShot, min, max, speed, accelerate, shakeRadius, shakeTime, deltaTimeShake)

namespace {
// Pointers to members let one loop handle the three axes; their order matches the drifts array.
constexpr float Vec3::*kDriftAxes[] = {&Vec3::x, &Vec3::y, &Vec3::z};
}

void CameraMoveLastShot::StartMoving() {
    followstate = MoveState::FollowCamera;
    const Vec3 offCentre = Object().LocalPosition() - (min + max) / 2;
    // Each axis first heads for the middle: in a box from 0 to 10, a camera at 8 is 3 past the
    // centre and starts with -1. Speed returns to 0 and isSpeedUp to true by their defaults.
    for (std::size_t i = 0; i < drifts.size(); ++i)
        drifts[i] = {.direct = offCentre.*kDriftAxes[i] > 0 ? -1.0f : 1.0f};
}

void CameraMoveLastShot::OnFrame() {
    if (followstate != MoveState::FollowCamera) return;
    Vec3 position = Object().LocalPosition();
    for (std::size_t i = 0; i < drifts.size(); ++i) {
        const auto axis = kDriftAxes[i];
        Drift& drift = drifts[i];
        const float step = accelerate.*axis * Time::Delta();
        if (drift.isSpeedUp) {
            if (drift.curSpeed < speed.*axis) drift.curSpeed += step;
        } else if (drift.curSpeed > 0) {
            drift.curSpeed -= step;
        } else {
            // Braking has used up the speed, so the axis turns round and speeds up again from the
            // next frame.
            drift.direct = -drift.direct;
            drift.isSpeedUp = true;
        }
        position.*axis += drift.direct * drift.curSpeed * Time::Delta();
        // Braking starts only past the edge, so the camera leaves the box by about speed² / (2 *
        // acceleration): 0.5 for a speed of 2 and an acceleration of 4.
        if (drift.direct > 0 ? position.*axis > max.*axis : position.*axis < min.*axis)
            drift.isSpeedUp = false;
    }
    Object().SetLocalPosition(position);
}

void CameraMoveLastShot::FollowZombie() {
    followstate = MoveState::FollowZombie;
    cameraPos = Object().LocalPosition();
    endShakeTime = Time::Now() + shakeTime;
    // Zero lets the first tremble come at once.
    timeWaitShake = 0;
}

void CameraMoveLastShot::UpdateMovingFollowZombie() {
    if (Time::Now() >= endShakeTime || Time::Now() <= timeWaitShake) return;
    // Offsets from the noted place, not from the last one, so that the trembles don't add up to a
    // drift.
    Object().SetLocalPosition(cameraPos + Random::InsideUnitSphere() * shakeRadius);
    timeWaitShake = Time::Now() + deltaTimeShake;
}

}  // namespace Orvale
