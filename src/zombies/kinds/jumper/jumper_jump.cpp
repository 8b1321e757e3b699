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

// Adds the time of this frame to `counter`, up to `end` seconds, and gives the part that has passed, from 0
// to 1. The time runs as fast as the jumper's clips, so ice holds a jumper in the air.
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

// The velocity at the take-off, in the coordinates of `spline`. A body that is thrown with it lands after
// `distance` metres.
Vec3 JumperJump::Launch() const {
    const float radians = angle * std::numbers::pi_v<float> / 180;
    const Vec3 direction{0, std::sin(radians), std::cos(radians)};
    return direction * std::sqrt(kLeapGravity * distance / std::sin(2 * radians));
}

float JumperJump::FlightTime() const {
    constexpr float kOneFrame = 1.0f / 60;  // seconds; a leap to the jumper's own place takes at least this
    return std::max(2 * Launch().y / kLeapGravity / speed, kOneFrame);
}

// The place lies on the arc of a real throw, which would take 2 * Launch().y / kLeapGravity seconds.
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
    const Vec3 toGoal = (des - Position()).Flat();
    cacheTurn = Turn();
    desTurn = toGoal == Vec3{} ? cacheTurn : engine::Rotation::Look(toGoal);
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
