#include "zombies/kinds/jumper/jumper_jump.h"

#include <numbers>

#include "engine/animation/animator.h"
#include "engine/core/time.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(JumperJump, speed)
DESCRIBE(RotateToTarget)

namespace {

constexpr float kLeapGravity = 10;  // metres a second, each second

// Counts up to the end, at the pace of his clips: ice holds him in the air. How far it has come.
float CountUp(const engine::SceneObject& jumper, float& counter, float end) {
    counter = std::min(counter + engine::Time::Delta() * jumper.Get<engine::Animator>()->Speed(), end);
    return end > 0 ? counter / end : 1;
}

}  // namespace

void JumperJump::Init(float angle, Vec3 position, Vec3 des) {
    this->angle = angle;
    distance = Distance(position, des);
}

void JumperJump::Play(std::function<void()> jumpEnd, float timeJump,
                      engine::Ref<engine::SceneObject> spline) {
    this->jumpEnd = std::move(jumpEnd);
    this->timeJump = timeJump;
    this->spline = std::move(spline);
    counter = 0;
    SetEnabled(true);
}

Vec3 JumperJump::Launch() const {
    const float radians = angle * std::numbers::pi_v<float> / 180;
    return Vec3{0, std::sin(radians), std::cos(radians)} *
           std::sqrt(kLeapGravity * distance / std::sin(2 * radians));
}

float JumperJump::FlightTime() const {
    constexpr float kOneFrame = 1.0f / 60;  // seconds
    return std::max(2 * Launch().y / kLeapGravity / speed, kOneFrame);
}

Vec3 JumperJump::CalculateJumpTo(float p) const {
    const float time = p * 2 * Launch().y / kLeapGravity;
    return spline->ToWorld(Launch() * time - Vec3::Up() * (kLeapGravity / 2 * time * time));
}

Vec3 JumperJump::GetCurrentVelocity() const {
    return IsEnabled() && spline ? spline->DirectionToWorld(Launch() - Vec3::Up() * (kLeapGravity * counter))
                                 : Vec3{};
}

void JumperJump::OnFrame() {
    if (!spline) return SetEnabled(false);
    const float progress = CountUp(Object(), counter, timeJump);
    if (progress >= 1) {
        SetEnabled(false);
        if (jumpEnd) jumpEnd();
    }
    SetPosition(CalculateJumpTo(progress));
}

void RotateToTarget::Play(Vec3 des, float timeRotate) {
    const Vec3 way = (des - Position()).Flat();
    cacheTurn = Turn();
    desTurn = way == Vec3{} ? cacheTurn : engine::Rotation::Look(way);
    this->timeRotate = timeRotate;
    counter = 0;
    SetEnabled(true);
}

void RotateToTarget::OnFrame() {
    const float progress = CountUp(Object(), counter, timeRotate);
    SetTurn(Slerp(cacheTurn, desTurn, progress));
    if (progress >= 1) SetEnabled(false);
}

}  // namespace Orvale
