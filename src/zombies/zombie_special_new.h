#pragma once

#include <string>

#include "zombies/zombie_normal_new.h"

namespace Orvale {

// The newer enemies that are not built like people. The template of each brings its own controller, box and
// agent.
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
    float TargetRadius() { return GetAttackRange(); }
    bool IsTargetReached(bool raycast) override;

    void SetRagdollEnable(bool on) override;

    void SetBoxCollierDefault() override {}
    void SetBoxCollierLostLeg() override {}
    void UpdateBoxCollierCenter() override {}
    void RestoreBoxCollierCenter() override {}

    float attackRange = 0;  // above 0: in place of its row's, and through walls
    ObjectRef hpObject;
    std::string animatorPath;  // a template may set it, but nothing reads it

private:
    void Topple();

    float topple = 0;  // radians a second
};

// One that leaves no body: it bursts, and is gone in the next frame.
class BurstingZombie : public ZombieSpecialNew {
    DESCRIBED(ZombieSpecialNew)
public:
    using ZombieBase::Dead;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override;

    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::None; }
    void MakeRagdoll(Vec3, Vec3) override {}
    void ApplyRagdollByGunForceInSecond(Vec3, Vec3, float, float, bool) override {}
    engine::Routine<> ApplyRagdolWithDuration(RagdollBoneType, float) override {
        co_await engine::NextFrame();
    }

protected:
    virtual void DeadEffect();  // `boomExplore` at its pelvis
    void Splatter();            // on the floor or wall that it stands on

    std::string boomExplore;
};

}  // namespace Orvale
