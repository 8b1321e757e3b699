#pragma once

#include "guns/pinwheel/pinwheel_item.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

// One of the six small blades. It flies through enemies, bounces off all else twice, and bursts.
class SmallPinwheelBullet : public PinwheelItem {
    DESCRIBED(PinwheelItem)
public:
    void Init(const FiredShot& fired, int slot);

private:
    static constexpr float LONGEVITY_MIN = 0.5f, LONGEVITY_MAX = 3;
    static constexpr int MAX_BOUNCE = 2;

    engine::Routine<> Live() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnContactEnter(const engine::Contact& contact) override;
    void Explode();

    engine::Ref<engine::SceneObject> blade;
    engine::Ref<engine::ParticleSystem> _trail;
    float _speed = 150, _rotateSpeed = 1400;  // tens of newtons; degrees a second
    float lives = 1;                          // a factor: the later its place on the gun, the longer
    int _countBounce = 0;
};

}  // namespace Orvale
