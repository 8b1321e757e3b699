#pragma once

#include "guns/pinwheel/pinwheel_item.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

// One of the pinwheel's six small blades. It flies through enemies and bounces off all else. It bursts at the
// third bounce, when it lies still, or when its time is over.
class SmallPinwheelBullet : public PinwheelItem {
    DESCRIBED(PinwheelItem)
public:
    void Init(const FiredShot& fired, int slot);  // `slot`: the blade's place on the gun, from 0

private:
    // Seconds after which the blade bursts if it lies still, and after which it bursts in any case.
    static constexpr float LONGEVITY_MIN = 0.5f, LONGEVITY_MAX = 3;
    static constexpr int MAX_BOUNCE = 2;  // the next one makes the blade burst

    engine::Routine<> Live() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnContactEnter(const engine::Contact& contact) override;
    void Explode();

    engine::Ref<engine::SceneObject> blade;
    engine::Ref<engine::ParticleSystem> _trail;
    float _speed = 150;         // the force of the launch, in tens of newtons
    float _rotateSpeed = 1400;  // degrees a second
    float lifeFactor = 1;       // scales both LONGEVITY values: a blade with a later slot flies longer
    int _countBounce = 0;
};

}  // namespace Orvale
