#include "guns/parts/magnum_component_animation.h"

#include "battle/camera_slow_motion.h"
#include "engine/core/tween.h"

namespace Orvale {

using namespace engine;

DESCRIBE(MagnumComponentAnimation, Cylinder, BulletHolder, Hammer)

void MagnumComponentAnimation::StartRotate() {
    if (CameraSlowMotion::IsRunning()) return;
    const auto turnOn = [](const Ref<SceneObject>& part, Vec3 degrees) {
        if (!part) return;
        Tween::CompleteAllOf(*part);
        Tween::TurnLocal(*part, part->LocalTurn() * Rotation::Euler(degrees), 0.5f);
    };
    turnOn(Cylinder, {60, 0, 0});
    turnOn(BulletHolder, {0, -60, 0});
    if (!Hammer) return;
    Tween::CompleteAllOf(*Hammer);
    Sequence(*Hammer)
        .Append(Tween::TurnLocal(*Hammer, Rotation::Euler(0, 0, 30), 0.1f).Ease(Ease::InSine))
        .Append(Tween::TurnLocal(*Hammer, Rotation::Euler(0, 0, -30), 0.1f).Ease(Ease::OutSine))
        .Play();
}

}  // namespace Orvale
