#pragma once

#include <optional>

#include "engine/math/vector.h"
#include "engine/scene/component.h"
#include "guns/i_deal_damage.h"

namespace Orvale {

class PlayerController;
enum class GunType : int;

// What a drone shoots with. How it flies is up to whatever carries it.
class DroneWeapon : public engine::Component, public IDealDamage {
    DESCRIBED(engine::Component)
public:
    struct Stats {
        engine::Ref<PlayerController> player;
        double damage = 0;       // of a shot
        float delayPerShot = 1;  // seconds
        float LockRange = 15;    // in which it finds targets
        float AttackRange = 3;
        GunType shotType = GunType{0};
    };
    void Arm(const Stats& next);

    virtual void FindTargets(bool isForced) = 0;
    virtual bool HasTargets() const = 0;
    virtual void RemoveTarget() = 0;
    virtual bool IsTargetsInvalid() const { return false; }   // it was killed on the way
    virtual void CheckZombieOutOfSign() {}                    // while the drone moves
    virtual std::optional<engine::Vec3> LookDir() const = 0;  // none while it aims at nobody
    virtual void Attack(float seconds) = 0;                   // in every frame with its gun out

    double GetDamage(DamageType& damageType) override;
    bool IsForcedDead(ZombiePart) override { return false; }
    void CheckSpecialSkill(ZombieBase*, double) override {}

protected:
    virtual void OnArmed() {}
    bool IsShotDue(float seconds);

    Stats stats;
    float timerGun = 0;
};

}  // namespace Orvale
