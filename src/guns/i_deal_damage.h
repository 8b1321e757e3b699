#pragma once

#include "terms/zombie_part.h"

namespace Orvale {

class ZombieBase;
enum class DamageType : int;

// The source of a hit's damage: the player's gun (GunController) or a drone's weapon (DroneWeapon). An enemy
// remembers which source hit him last.
class IDealDamage {
public:
    // The damage of one hit, and in `damageType` its kind, such as a crit. Each call draws new random
    // numbers, so call this once for each hit.
    virtual double GetDamage(DamageType& damageType) = 0;
    virtual bool IsForcedDead(ZombiePart part) = 0;  // whether a hit on `part` kills, whatever its damage
    // Starts the skills that a hit can set off, such as lightning. `damage` is the damage of the hit.
    virtual void CheckSpecialSkill(ZombieBase* zombie, double damage) = 0;

protected:
    ~IDealDamage() = default;
};

}  // namespace Orvale
