#pragma once

#include "guns/pinwheel/pinwheel_item.h"

namespace engine {
class Animator;
class NavigationAgent;
class ParticleSystem;
}  // namespace engine

namespace Orvale {

class NearFarSound;

// The spider ("parasite") that each reload of the pinwheel throws. It lands on the ground, walks to an enemy
// whom it can reach, and bursts when it touches him. It bursts early if the throw hits anything but the
// ground, and after MAX_EXIST_DURATION seconds if it can reach nobody.
class PinwheelParasite : public PinwheelItem {
    DESCRIBED(PinwheelItem)
private:
    static constexpr float MAX_EXIST_DURATION = 10;  // seconds after the throw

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
    float _moveSpeed = 4;    // metres a second
    float throwForce = 300;  // newtons

    float thrownAt = 0;      // the time of the throw, on the game's clock
    bool hasLanded = false;  // the spider is on the ground
    // The spider bursts, because it has touched an enemy, or has hit something other than the ground.
    bool hasTouched = false;
};

}  // namespace Orvale
