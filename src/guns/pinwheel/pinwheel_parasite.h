#pragma once

#include "guns/pinwheel/pinwheel_item.h"

namespace engine {
class Animator;
class NavigationAgent;
class ParticleSystem;
}  // namespace engine

namespace Orvale {

class NearFarSound;

// The spider that each reload of the pinwheel throws. It lands, walks to somebody whom it can reach, and
// bursts on him; or where it lands, if that is not the ground. One that reaches nobody bursts after ten
// seconds.
class PinwheelParasite : public PinwheelItem {
    DESCRIBED(PinwheelItem)
private:
    static constexpr float MAX_EXIST_DURATION = 10;

    engine::Routine<> Live() override;
    void OnEnd() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnContactEnter(const engine::Contact& contact) override;

    engine::Routine<> Drop();
    engine::Routine<> WalkTo(ZombieHandle enemy);
    ZombieHandle FindReachable() const;
    void Animate(const char* state) const;
    void Explode();

    // Of its template
    engine::Ref<engine::SceneObject> _shadow;
    engine::Ref<engine::Animator> _anim;
    engine::Ref<engine::NavigationAgent> _navAgent;
    engine::Ref<engine::ParticleSystem> _trail;
    engine::Ref<NearFarSound> footsteps;
    float _moveSpeed = 4, throwForce = 300;

    float thrownAt = 0;
    bool hasLanded = false, hasTouched = false;
};

}  // namespace Orvale
