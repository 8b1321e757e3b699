#pragma once

#include <string>

#include "zombies/zombie_normal_new.h"

namespace Orvale {

// The newer enemies that are not built like people, for example animals. The controller, box and agent of
// each are in its template, so this class changes none of them.
class ZombieSpecialNew : public ZombieNormalNew {
    DESCRIBED(ZombieNormalNew)
public:
    void Init(int zombieid, double biasHealth, ZombieEgg* egg, int wave) override {
        InitBody(zombieid, biasHealth, egg, wave);
    }
    ObjectRef GetHpObject() override { return hpObject ? hpObject : &Object(); }

    float GetAttackRange() override {
        return attackRange > 0 ? attackRange : ZombieNormalNew::GetAttackRange();
    }
    float TargetRadius() { return GetAttackRange(); }  // despite its name, the attack range
    bool IsTargetReached(bool raycast) override;

    void SetRagdollEnable(bool on) override;

    void SetBoxCollierDefault() override {}
    void SetBoxCollierLostLeg() override {}
    void UpdateBoxCollierCenter() override {}
    void RestoreBoxCollierCenter() override {}

    // Metres. If above 0, this replaces the attack range in the enemy's row of the table. The enemy then
    // attacks through walls, too.
    float attackRange = 0;
    ObjectRef hpObject;        // the health bar is above this object; if absent, above the enemy's own
    std::string animatorPath;  // a template may set it, but nothing reads it

private:
    void Topple();

    float topple = 0;  // the spin with which a dead animal falls over, in radians a second; 0 for none
};

// An enemy that leaves no body: it bursts when it dies, and is gone in the next frame.
class BurstingZombie : public ZombieSpecialNew {
    DESCRIBED(ZombieSpecialNew)
public:
    using ZombieBase::Dead;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override;

    // There is no body that could fall or be pushed.
    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::None; }
    void MakeRagdoll(Vec3, Vec3) override {}
    void ApplyRagdollByGunForceInSecond(Vec3, Vec3, float, float, bool) override {}
    engine::Routine<> ApplyRagdolWithDuration(RagdollBoneType, float) override {
        co_await engine::NextFrame();
    }

protected:
    virtual void DeadEffect();  // plays `boomExplore`
    void Splatter();            // stains the floor or the wall that the enemy stands on

    std::string boomExplore;  // the path of the effect with which the enemy bursts
};

}  // namespace Orvale
