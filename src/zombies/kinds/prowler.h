#pragma once

#include "zombies/zombie_special_new.h"

namespace Orvale {

// The base class of crocodile and dog, which have a long body on four legs. While such an enemy walks, it
// faces the direction in which it goes. When it attacks, it faces the middle of the circle from which enemies
// attack (ZombieDestinationLimit). Derived classes name ZombieSpecialNew in DESCRIBED, because this class has
// no description of its own.
class Prowler : public ZombieSpecialNew {
public:
    void UpdateDestination() override;
    void UpdateLookAtTarget(bool isAttackObjectInteraction, float counter, bool skipY) override;
};

// Whether a hit that is handled as a skill comes from the player's gun: from a bullet, a small grenade or a
// rocket.
bool IsGunfire(const SkillHit& hit);

}  // namespace Orvale
