#include "core/paths/oblique_throwing.h"

#include <cmath>

#include "engine/core/time.h"

namespace Orvale {

using engine::Rotation, engine::SceneObject, engine::Vec3;

DESCRIBE(ObliqueThrowing, spline, angle, rotationSpeed)

namespace {

constexpr float kGravity = 10;  // metres a second squared
constexpr float kRadiansPerDegree = 0.017453292f;
// The speed at which an object that doesn't spin turns into the direction in which it flies.
constexpr float kTurnSpeed = 500;  // degrees a second
constexpr int kSplineNodes = 5;

}  // namespace

// The throw is just fast enough to come down at the destination.
ObliqueThrowing::Launch ObliqueThrowing::ComputeLaunch() const {
    const float radians = angle * kRadiansPerDegree;
    const float speed = std::sqrt(Distance(cachePosition, des) * kGravity / std::sin(2 * radians));
    const float up = speed * std::sin(radians);
    return {.forward = speed * std::cos(radians), .up = up, .time = 2 * up / kGravity};
}

Vec3 ObliqueThrowing::Point(const Launch& launch, float seconds) const {
    const float height = launch.up * seconds - kGravity / 2 * seconds * seconds;
    return spline->Object().ToWorld({0, height, launch.forward * seconds});
}

void ObliqueThrowing::Play(Vec3 from, Vec3 des) {
    CalculateJumpTo(from, des);
    SetEnabled(true);
    startQuaternion = Turn();
}

void ObliqueThrowing::CalculateJumpTo(Vec3 from, Vec3 des) {
    cachePosition = from;
    this->des = des;
    SetPosition(from);

    // While the object flies, the spline must not move with it.
    SceneObject& arc = spline->Object();
    arc.SetParent(nullptr);
    arc.SetLocalScale(Vec3::One());
    arc.SetPosition(from);
    arc.LookAt(des);

    const Launch launch = ComputeLaunch();
    if (spline->nodes.size() != kSplineNodes)
        throw engine::Error(arc.Path() + ": a throw needs a spline with five nodes");
    for (int i = 0; i < kSplineNodes; ++i) {
        const float seconds = launch.time * static_cast<float>(i) / (kSplineNodes - 1);
        spline->nodes[i]->SetPosition(Point(launch, seconds));
    }
    timeJump = launch.time;
    counter = 0;
}

Vec3 ObliqueThrowing::CalculateJumpTo(float time) const {
    const Launch launch = ComputeLaunch();
    return Point(launch, launch.time * time);
}

void ObliqueThrowing::OnFrame() { MyUpdate(engine::Time::Delta() * pace); }

void ObliqueThrowing::MyUpdate(float dt) {
    if (dt <= 0) return;
    counter += dt;
    if (counter >= timeJump) {
        counter = timeJump;
        SetEnabled(false);
    }
    // If the object is thrown to its own position, the throw takes no time and has ended at once.
    const float progress = timeJump > 0 ? counter / timeJump : 1;
    SetPosition(CalculateJumpTo(progress));
    const Rotation alongArc = spline->OrientationAt(progress);
    const bool isSpinning = rotationSpeed != Vec3();
    if (!isSpinning) return SetTurn(RotateTowards(Turn(), alongArc, kTurnSpeed * dt));
    startQuaternion = startQuaternion * Rotation::Euler(rotationSpeed);
    SetTurn(alongArc * startQuaternion);
}

Vec3 ObliqueThrowing::GetCurrentVelocity() const { return IsEnabled() ? GetVelocityByTime(counter) : Vec3(); }

Vec3 ObliqueThrowing::GetVelocityByTime(float time) const {
    const Launch launch = ComputeLaunch();
    return spline->OrientationAt(time / timeJump).Forward() *
           std::hypot(launch.forward, launch.up - kGravity * time);
}

void ObliqueThrowing::Despawn() { spline->Object().SetParent(&Object()); }

}  // namespace Orvale
