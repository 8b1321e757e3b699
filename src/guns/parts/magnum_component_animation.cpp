#include "guns/parts/magnum_component_animation.h"

#include "battle/camera_slow_motion.h"
#include "engine/core/tween.h"

namespace Orvale {

using namespace engine;

DESCRIBE(MagnumComponentAnimation, Cylinder, BulletHolder, Hammer)

void MagnumComponentAnimation::StartRotate() {
    constexpr float kTurn = 0.5f, kHammer = 0.1f;  // seconds
    constexpr float kNextBullet = 60;              // degrees, for six bullets
    if (CameraSlowMotion::IsRunning()) return;
    const auto turnOn = [](const Ref<SceneObject>& part, Vec3 degrees) {
        if (!part) return;
        Tween::CompleteAllOf(*part);
        Tween::TurnLocal(*part, part->LocalTurn() * Rotation::Euler(degrees), kTurn);
    };
    turnOn(Cylinder, {kNextBullet, 0, 0});
    turnOn(BulletHolder, {0, -kNextBullet, 0});
    if (!Hammer) return;
    Tween::CompleteAllOf(*Hammer);
    Sequence(*Hammer)
        .Append(Tween::TurnLocal(*Hammer, Rotation::Euler(0, 0, 30), kHammer).Ease(Ease::InSine))
        .Append(Tween::TurnLocal(*Hammer, Rotation::Euler(0, 0, -30), kHammer).Ease(Ease::OutSine))
        .Play();
}

}  // namespace Orvale
