#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// What skills and guns have to know about a kind of enemy. The traits are in its template. The basic
// templates, such as `Upright`, contain the usual ones, and the template of a kind only those that differ.
// docs/enemies.md lists them.
class ZombieTraits : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // ---- What can happen to the enemy
    bool burns = false;             // the enemy dances in flames; others only lose health
    bool isFireproof = false;       // fire only hurts the enemy's head
    bool isRootable = false;        // roots can hold the enemy
    bool hostsParasites = false;    // a parasite can control the enemy if his head is bare and his body whole
    bool isRevivable = false;       // the enemy can be revived by a Mad Genius, which is another kind
    bool isAboveFire = false;       // hits on the enemy don't start skills that set the ground on fire
    bool feelsBlockedHits = false;  // skills also start when the shot hits a protected part
    bool isSawnApart = false;       // a saw through his trunk throws his limbs away

    // ---- How the enemy is built
    bool flies = false;
    bool isAloft = false;        // the enemy flies, or clings to a wall or a ceiling
    bool hangsHigh = false;      // the ground is far below the enemy
    bool isHuge = false;         // skills show larger effects on the enemy
    bool hasBelly = false;       // the belly can be shot off by itself; for others it is a part of the trunk
    bool hasGreenBlood = false;  // also in countries where other enemies bleed red
    bool bursts = false;         // the dead body vanishes at once; others dissolve slowly
    // An armoured car. It stands in full view, so nothing counts as hiding it. Unlike other bosses, it is
    // hurt by fires on the ground.
    bool isVehicle = false;

    // ---- Where the effects of skills are, in metres at the usual size of the enemy
    engine::Vec3 chestMark{0, -0.25f, 0};  // from the chest to a mark on it; z is towards the player
    float headMark = -0.25f;               // how much higher a mark over the head is; below 0 it is lower
    float hoverHeight = 2.5f;  // things that hover in front of the enemy: their height above his feet
    float hat = 0;  // how far hair or headgear rises above the head; the stars of a stun go round above this
};

}  // namespace Orvale
