#pragma once

#include "zombies/zombie_special_new.h"

namespace Orvale {

// A long body on four legs: it faces where it goes, and at its goal the middle of the ring from which enemies
// attack.
class Prowler : public ZombieSpecialNew {
public:
    void UpdateDestination() override;
    void UpdateLookAtTarget(bool isAttackObjectInteraction, float counter, bool skipY) override;
};

// A bullet, a small grenade or a rocket.
bool IsGunfire(const SkillHit& hit);

}  // namespace Orvale
