#include "guns/parts/magnum_component_animation.h"

#include "battle/camera_slow_motion.h"
#include "engine/core/tween.h"

namespace Orvale {

using namespace engine;

DESCRIBE(MagnumComponentAnimation, Cylinder, BulletHolder, Hammer)

// Turns the next bullet before the barrel.
void MagnumComponentAnimation::StartRotate() {
    constexpr float kTurn = 0.5f, kHammer = 0.1f;  // seconds
    constexpr float kNextBullet = 60;              // degrees, for six bullets
    if (CameraSlowMotion::IsRunning()) return;     // the kill-cam shows the last shot in slow motion
    const auto turnOn = [](const Ref<SceneObject>& part, Vec3 degrees) {
        if (!part) return;
        Tween::CompleteAllOf(*part);
        Tween::TurnLocal(*part, part->LocalTurn() * Rotation::Euler(degrees), kTurn);
    };
    // Each of the two parts turns about another axis of its model.
    turnOn(Cylinder, {kNextBullet, 0, 0});
    turnOn(BulletHolder, {0, -kNextBullet, 0});
    if (!Hammer) return;
    Tween::CompleteAllOf(*Hammer);
    // The hammer swings to 30 degrees and falls back to -30, where it stays until the next shot.
    Sequence(*Hammer)
        .Append(Tween::TurnLocal(*Hammer, Rotation::Euler(0, 0, 30), kHammer).Ease(Ease::InSine))
        .Append(Tween::TurnLocal(*Hammer, Rotation::Euler(0, 0, -30), kHammer).Ease(Ease::OutSine))
        .Play();
}

}  // namespace Orvale
