#include "core/paths/oblique_throwing.h"

#include <cmath>

#include "engine/core/time.h"

namespace Orvale {

using engine::Rotation, engine::SceneObject, engine::Vec3;

DESCRIBE(ObliqueThrowing, spline, angle, rotationSpeed)

namespace {

constexpr float kGravity = 10;
constexpr float kTurnsForward = 500;  // degrees a second: what doesn't spin turns the way it flies

}  // namespace

ObliqueThrowing::Launch ObliqueThrowing::ComputeLaunch() const {
    const float radians = angle * 0.017453292f;
    const float speed = std::sqrt(Distance(cachePosition, des) * kGravity / std::sin(2 * radians));
    const float up = speed * std::sin(radians);
    return {speed * std::cos(radians), up, 2 * up / kGravity};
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

    SceneObject& frame = spline->Object();
    frame.SetParent(nullptr);
    frame.SetLocalScale(Vec3::One());
    frame.SetPosition(from);
    frame.LookAt(des);

    const Launch launch = ComputeLaunch();
    if (spline->nodes.size() != 5)
        throw engine::Error(frame.Path() + ": a throw needs a spline with five nodes");
    for (int i = 0; i < 5; ++i)
        spline->nodes[i]->SetPosition(Point(launch, launch.time * static_cast<float>(i) / 4));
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
    const float way = timeJump > 0 ? counter / timeJump : 1;  // thrown to where it is, it has arrived
    SetPosition(CalculateJumpTo(way));
    const Rotation along = spline->OrientationAt(way);
    if (rotationSpeed == Vec3()) return SetTurn(RotateTowards(Turn(), along, kTurnsForward * dt));
    startQuaternion = startQuaternion * Rotation::Euler(rotationSpeed);
    SetTurn(along * startQuaternion);
}

Vec3 ObliqueThrowing::GetCurrentVelocity() const { return IsEnabled() ? GetVelocityByTime(counter) : Vec3(); }

Vec3 ObliqueThrowing::GetVelocityByTime(float time) const {
    const Launch launch = ComputeLaunch();
    return spline->OrientationAt(time / timeJump).Forward() *
           std::hypot(launch.forward, launch.up - kGravity * time);
}

void ObliqueThrowing::Despawn() { spline->Object().SetParent(&Object()); }

}  // namespace Orvale
