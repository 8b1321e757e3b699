#pragma once

#include <optional>

#include "engine/math/vector.h"
#include "engine/scene/component.h"
#include "guns/i_deal_damage.h"

namespace Orvale {

class PlayerController;
enum class GunType : int;

// The weapon of a drone finds targets and shoots. The component beside it on the same object, BaseDrone or
// UAVFireScout, makes the drone fly and calls the functions below.
class DroneWeapon : public engine::Component, public IDealDamage {
    DESCRIBED(engine::Component)
public:
    struct Stats {
        engine::Ref<PlayerController> player;
        double damage = 0;              // the damage of a shot
        float delayPerShot = 1;         // seconds between two shots, or two volleys of DroneSpines
        float LockRange = 15;           // metres from the player in which the weapon finds targets
        float AttackRange = 3;          // metres from the drone in which the weapon shoots
        GunType shotType = GunType{0};  // ShotGun fires several pellets; all others fire one bullet
        // Only DroneTurret uses the ranges and the type. DroneSpines shoots at any distance.
    };
    void Arm(const Stats& next);  // call this before any other function

    // Looks for targets. To save time, weapons skip this when their last search is still good, unless
    // `isForced`.
    virtual void FindTargets(bool isForced) = 0;
    virtual bool HasTargets() const = 0;
    virtual void RemoveTarget() = 0;
    // The next two functions are for weapons that keep a single target, such as DroneTurret.
    virtual bool IsTargetsInvalid() const { return false; }  // whether the target has died
    virtual void CheckZombieOutOfSign() {}                   // forgets a target who is out of sight
    // The direction from the weapon to its target, if there is one.
    virtual std::optional<engine::Vec3> LookDir() const = 0;
    // Aims, and shoots when the next shot is due. The drone calls this in each frame, with the frame's
    // duration.
    virtual void Attack(float seconds) = 0;

    // A drone's hits are never crits. They kill only by their damage, and set off no special skills.
    double GetDamage(DamageType& damageType) override;
    bool IsForcedDead(ZombiePart) override { return false; }
    void CheckSpecialSkill(ZombieBase*, double) override {}

protected:
    virtual void OnArmed() {}
    bool IsShotDue(float seconds);  // adds `seconds` to `timerGun`, and restarts it if the answer is true

    Stats stats;
    float timerGun = 0;  // seconds since the last shot
};

}  // namespace Orvale
