#pragma once

#include <utility>
#include <vector>

#include "zombies/first_blow.h"
#include "zombies/ob_throw_by_zombie.h"

namespace Orvale {

// The things that an enemy throws, such as bottles. They are called a ring because there are a few copies of
// one template, which he throws in turn. For each throw, his code calls:
//
//     Take, then Throw or Drop
//
// A boss who throws several things at once calls TakeMore for each of them. Then he calls LetGo, and throws
// each thing that it returns by himself.
struct ThrownRing {
    DESCRIBED_RECORD()
    using Material = engine::Ref<engine::Material>;

    // Puts a thing into the enemy's hand. The player has to do `health` damage to shoot the thing down. If
    // the enemy already holds a thing, this thing is used again.
    OBThrowByZombie& Take(ZombieBase& thrower, double health = 1);
    // Puts another thing into his hand, beside those that he holds. The thing gets the look `material`, if
    // there is one.
    OBThrowByZombie& TakeMore(ZombieBase& thrower, double health, bool unbreakable = false,
                              const Material& material = {});
    // Gives a thing that the caller throws at once. Throw and Drop don't know of this thing.
    OBThrowByZombie& TakeLoose(ZombieBase& thrower, double health);
    engine::Ref<OBThrowByZombie> InHand() const { return held.empty() ? nullptr : held.front(); }
    // Throws what is in the hand at the enemy's target. If an obstacle stands in his way, he throws at that.
    void Throw(ZombieBase& thrower);
    std::vector<engine::Ref<OBThrowByZombie>> LetGo() { return std::exchange(held, {}); }  // empties the hand
    void Drop();                   // what is in the hand falls down
    void Crush();                  // what is in the hand breaks
    void HideAll();                // takes away what is in the hand and in the air
    void SlowMotion(float speed);  // 1 for the usual speed of the flight
    // An enemy must call this when he is destroyed. Things that he has thrown are no longer his children, so
    // they would stay.
    void DestroyAll();
    void SetThing(const engine::TemplateRef& other);  // destroys the copies of the old template

    engine::TemplateRef thing;              // the template of the copies
    engine::Ref<engine::SceneObject> hand;  // the object that holds a thing until the throw
    int count = 3;          // how many copies are made at first; more are made if all are in use
    float shortBy = 1.5f;   // a thing lands this many metres before the target
    float lift = 0.3f;      // a thing lands this many metres above the target
    double strength = 1;    // the damage of a thing, as a multiple of its thrower's
    double firstHolds = 1;  // the health of his first thing in each life, as a multiple of the usual health
    bool showsMarker = false;  // whether the HUD marks the thing as a weak point while it flies
    FirstBlow first;           // knows whether the first thing of this life has been thrown

private:
    engine::Ref<OBThrowByZombie> Make(ZombieBase& thrower);
    engine::Ref<OBThrowByZombie> FreeOne(ZombieBase& thrower);  // a thing neither in the hand nor in the air
    OBThrowByZombie& Prepare(OBThrowByZombie& taken, ZombieBase& thrower, double health, bool unbreakable,
                             const Material& material) const;

    std::vector<engine::Ref<OBThrowByZombie>> things;  // all copies
    std::vector<engine::Ref<OBThrowByZombie>> held;    // the copies in the hand
    std::size_t next = 0;  // grows with each copy that is looked at; FreeOne takes it modulo their number
};

}  // namespace Orvale
