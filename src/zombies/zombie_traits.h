#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// What an enemy can suffer, and what it counts as. It stands on the template: `Upright` and the other bodies
// bring the usual traits, and a kind names those that differ. docs/enemies.md lists them.
class ZombieTraits : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // ---- What it can suffer
    bool burns = false;             // it dances in flames; others only lose health
    bool isFireproof = false;       // but for its head
    bool isRootable = false;        // roots hold it
    bool hostsParasites = false;    // while its head is bare and its body whole
    bool isRevivable = false;       // the mad genius raises it
    bool isAboveFire = false;       // strikes of fire on the ground don't start at it
    bool feelsBlockedHits = false;  // a hit on a protected spot still has the shot's effects
    bool isSawnApart = false;       // a saw through its trunk throws its limbs

    // ---- What it counts as
    bool flies = false;
    bool isAloft = false;    // flies or clings
    bool hangsHigh = false;  // the ground is far below it
    bool isHuge = false;     // what skills put on it is larger, too
    bool hasBelly = false;   // that can be shot off by itself; else it is a part of the body
    bool hasGreenBlood = false;
    bool bursts = false;  // and is gone at once, where others dissolve
    // Of iron, and parked in full view: nothing hides it, and fires on the ground hurt it as no other boss.
    bool isVehicle = false;

    // ---- Where skills show on it, in metres at its usual size
    engine::Vec3 chestMark{0, -0.25f, 0};  // a mark on its chest; z: towards the player
    float headMark = -0.25f;               // one over its head
    float hoverHeight = 2.5f;              // over its feet, for what is set into the air before it
    float hat = 0;  // what stands higher than the top of its head; the stars of a stun go round above it
};

}  // namespace Orvale
