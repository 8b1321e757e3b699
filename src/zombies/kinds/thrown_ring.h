#pragma once

#include <utility>
#include <vector>

#include "zombies/first_blow.h"
#include "zombies/ob_throw_by_zombie.h"

namespace Orvale {

// The things that an enemy throws. It uses them in turn, so there are more than can be in the air:
//
//     Take, then Throw or Drop
//
// One who fills his hand uses TakeMore, and aims each of what LetGo gives him.
struct ThrownRing {
    DESCRIBED_RECORD()
    using Material = engine::Ref<engine::Material>;

    // A free one is in its hand, with its whole look, and takes so much to be shot down.
    OBThrowByZombie& Take(ZombieBase& thrower, double health = 1);  // what it holds already, if there is any
    OBThrowByZombie& TakeMore(ZombieBase& thrower, double health, bool unbreakable = false,
                              const Material& material = {});
    // To be thrown at once, and never in the hand.
    OBThrowByZombie& TakeLoose(ZombieBase& thrower, double health);
    engine::Ref<OBThrowByZombie> InHand() const { return held.empty() ? nullptr : held.front(); }
    void Throw(ZombieBase& thrower);  // what is in the hand, at its target or at what stands in its way
    std::vector<engine::Ref<OBThrowByZombie>> LetGo() { return std::exchange(held, {}); }
    void Drop();
    void Crush();    // what is in the hand
    void HideAll();  // also those in the air
    void SlowMotion(float speed);
    void DestroyAll();  // with their thrower: those that were thrown lie below the pool
    void SetThing(const engine::TemplateRef& other);

    engine::TemplateRef thing;
    engine::Ref<engine::SceneObject> hand;
    int count = 3;                      // at first; more are made when all are about
    float shortBy = 1.5f, lift = 0.3f;  // they land so far before the target, and so high above it
    double strength = 1;                // times the thrower's damage
    double firstHolds = 1;              // times as much as the others, of the first in a life
    bool showsMarker = false;
    FirstBlow first;

private:
    engine::Ref<OBThrowByZombie> Make(ZombieBase& thrower);
    engine::Ref<OBThrowByZombie> FreeOne(ZombieBase& thrower);  // neither in the hand nor in the air
    OBThrowByZombie& Prepare(OBThrowByZombie& taken, ZombieBase& thrower, double health, bool unbreakable,
                             const Material& material) const;

    std::vector<engine::Ref<OBThrowByZombie>> things, held;
    std::size_t next = 0;
};

}  // namespace Orvale
