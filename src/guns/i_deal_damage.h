#pragma once

#include "terms/zombie_part.h"

namespace Orvale {

class ZombieBase;
enum class DamageType : int;

// What a hit is charged to: the player's gun or a drone.
class IDealDamage {
public:
    virtual double GetDamage(DamageType& damageType) = 0;  // rolls anew at each call
    virtual bool IsForcedDead(ZombiePart part) = 0;
    virtual void CheckSpecialSkill(ZombieBase* zombie, double damage) = 0;

protected:
    ~IDealDamage() = default;
};

}  // namespace Orvale
