#pragma once

#include <vector>

#include "zombies/ob_throw_by_zombie.h"

namespace Orvale {

// The things that an enemy throws. It uses them in turn, so there are more than can be in the air:
//
//     Take, then Throw or Drop
struct ThrownRing {
    DESCRIBED_RECORD()

    // The next one is in its hand, with its whole look, and takes so much to be shot down.
    OBThrowByZombie& Take(ZombieBase& thrower, double health = 1);
    engine::Ref<OBThrowByZombie> InHand() const { return held; }
    void Throw(ZombieBase& thrower);  // what is in the hand, at its target or at what stands in its way
    void Drop();
    void HideAll();  // also those in the air
    void SlowMotion(float speed);
    void DestroyAll();  // with their thrower: those that were thrown lie below the pool

    engine::TemplateRef thing;
    engine::Ref<engine::SceneObject> hand;
    int count = 3;
    float shortBy = 1.5f, lift = 0.3f;  // they land so far before the target, and so high above it
    double strength = 1;                // times the thrower's damage
    bool showsMarker = false;

private:
    std::vector<engine::Ref<OBThrowByZombie>> things;
    engine::Ref<OBThrowByZombie> held;
    std::size_t next = 0;
};

}  // namespace Orvale
