#pragma once

#include "zombies/kinds/jumper/jumper_jump.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale {

// Never walks. It leaps through the map's jumper points that its action names, and then at its target and
// back to a free point in turn. Hit hard enough during an attack, it falls as a ragdoll and gets up again.
class ZombieJumperNew : public ZombieNormalNew {
    DESCRIBED(ZombieNormalNew)
public:
    enum class MyState { Idle, Jump, Attack, JumpBack, Fall };

    void Init(int zombieid, double biasHealth, ZombieEgg* egg, int wave) override {
        InitBody(zombieid, biasHealth, egg, wave);
    }
    // "4|2;1|5": the points on its way; those to go back to.
    void SetAction(const std::string& strAction) override;
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override;

    // ---- Leaps
    void CheckJumpOrAttack();
    Vec3 GetDesJumpAttack();
    void SetDesJumpAttack() { DesJump = GetDesJumpAttack(); }
    void RotateToTarget(Vec3 des, float timeRotate) { JumperRotateToTargetRef->Play(des, timeRotate); }
    void CalculateJumpTo();
    void CalculateAttack();
    virtual void Jump(float timeAnimFly);  // that part of the clip is stretched to the flight
    virtual void JumpEnd();
    using ZombieNormalNew::AttackDone;
    void AttackDone() override;
    bool Attacking() const { return life.attacking; }

    // ---- Being knocked down
    void ResetHPTriggerBehit() { life.cacheCurHPTriggerBehit = CurTotalHP(); }
    void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) override;
    virtual void Fall();
    virtual void FallDone();
    using ZombieBase::Dead;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override;

    float GetAttackRange() override { return AlphaAttackRange; }
    AnimAttackType GetAttackType() override { return AnimAttackType::RightHandDown; }
    bool CanPushBack() override { return false; }

    // ---- It has no use for its agent
    void SetWayPoint(const ObjectRef&) override {}
    void SetIsTargetReached(bool) override {}
    void ResetCheckPositionAvailable() override {}
    void SetAgentEnable(bool) override {}
    void SetAgentIsStopped(bool) override {}
    void SetAgentPriority(int) override {}
    void SetAgentSpeed() override {}
    void UpdateRotation() override {}

    MyState MyStateRef = MyState::Idle;
    Vec3 DesJump;
    float timeIdle = 0, counterIdle = 0;

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    Vec3 TakePoint(int number);
    void StopMoving();

    engine::Ref<JumperJump> JumperJumpRef;
    engine::Ref<Orvale::RotateToTarget> JumperRotateToTargetRef;
    ObjectRef spline;  // the frame of a leap, which stays behind
    float angle = 45, AlphaAttackRange = 2;
    float PercentTriggerBehit = 0;  // of the power that the mission asks for
    std::vector<int> ListIndexJump{1}, ListIndexAttack{1};

    struct Life {
        int CurIndexJumpPosition = -1;  // in ListIndexJump
        bool attacking = false;         // from its leap at the target until it chooses to go back
        double cacheCurHPTriggerBehit = 0;
        std::int64_t frameStartCheckFall = 0;
    } life;
};

// At rest nothing hurts it, and each fall costs it a share of its health.
class ZombieJumperEliteNew final : public ZombieJumperNew {
    DESCRIBED(ZombieJumperNew)
public:
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override;
    using ZombieBase::BeHit;
    void BeHit(PartHit hit) override;
    void BeHitSkill(SkillHit hit) override;
    void Jump(float timeAnimFly) override;
    void JumpEnd() override;
    void Fall() override;

    void SetImmune(bool val);
    bool IsImmune() const { return immune; }
    bool IsOutOfReach() const override { return IsImmune(); }

private:
    void ShowBlock(Vec3 point);

    float FallDoneDamage = 0.2f;
    ObjectRef guard;  // shown while it is immune
    bool immune = false;
};

}  // namespace Orvale
