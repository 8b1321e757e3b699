#pragma once

#include "zombies/kinds/jumper/jumper_jump.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale {

// The jumper never walks. It enters by leaps through jumper points, which are marked places of the map. From
// then on it leaps at its target and back to a free jumper point in turn. If it takes enough damage during an
// attack, it falls down as a ragdoll and gets up again. The mission names its jumper points in SetAction.
class ZombieJumperNew : public ZombieNormalNew {
    DESCRIBED(ZombieNormalNew)
public:
    // Jump and JumpBack lead to a jumper point, Attack leads to the target.
    enum class MyState { Idle, Jump, Attack, JumpBack, Fall };

    // ZombieNormalNew::Init is left out on purpose. It prepares enemies who walk.
    void Init(int zombieid, double biasHealth, ZombieEgg* egg, int wave) override {
        InitBody(zombieid, biasHealth, egg, wave);
    }
    // With "4|2;1|5" the jumper enters by the points 4 and 2, and leaps back to 1 or 5 after each attack.
    void SetAction(const std::string& strAction) override;
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override;

    // ---- Leaps
    void CheckJumpOrAttack();  // decides where the jumper leaps next
    Vec3 GetDesJumpAttack();   // where an attack on the target lands
    void SetDesJumpAttack() { DesJump = GetDesJumpAttack(); }
    void RotateToTarget(Vec3 des, float timeRotate) { JumperRotateToTargetRef->Play(des, timeRotate); }
    void CalculateJumpTo();  // lays out the leap to DesJump
    void CalculateAttack();  // lays out the leap to DesJump, and marks it as an attack
    // Takes off. `timeAnimFly` is how many seconds the clip shows the jumper in the air. That part of the
    // clip is played faster or slower, so that it lasts as long as the flight.
    virtual void Jump(float timeAnimFly);
    virtual void JumpEnd();  // the jumper has landed
    using ZombieNormalNew::AttackDone;
    void AttackDone() override;  // the blow after the landing also shakes the player's view
    bool Attacking() const { return life.attacking; }

    // ---- Being knocked down
    // Only damage from now on counts towards knocking the jumper down.
    void ResetHPTriggerBehit() { life.cacheCurHPTriggerBehit = CurTotalHP(); }
    void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) override;
    virtual void Fall();
    virtual void FallDone();  // the body lies still, so the jumper gets up
    using ZombieBase::Dead;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override;

    float GetAttackRange() override { return AlphaAttackRange; }
    // The mark that the jumper's blow leaves on the player's screen.
    AnimAttackType GetAttackType() override { return AnimAttackType::RightHandDown; }
    bool CanPushBack() override { return false; }

    // ---- The jumper doesn't walk, so these do nothing
    void SetWayPoint(const ObjectRef&) override {}
    void SetIsTargetReached(bool) override {}
    void ResetCheckPositionAvailable() override {}
    void SetAgentEnable(bool) override {}
    void SetAgentIsStopped(bool) override {}
    void SetAgentPriority(int) override {}
    void SetAgentSpeed() override {}
    void UpdateRotation() override {}

    MyState MyStateRef = MyState::Idle;
    Vec3 DesJump;           // where the leap lands
    float timeIdle = 0;     // seconds of rest after a leap to a jumper point
    float counterIdle = 0;  // seconds until the next decision; kFarAway for none until a leap has ended

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    Vec3 TakePoint(int number);
    void StopMoving();  // ends a leap or a turn

    engine::Ref<JumperJump> JumperJumpRef;
    engine::Ref<Orvale::RotateToTarget> JumperRotateToTargetRef;
    ObjectRef spline;            // stays at the take-off during a leap; see JumperJump::Play
    float angle = 45;            // degrees above the ground at which a leap begins
    float AlphaAttackRange = 2;  // metres from the target at which an attack lands
    // The damage that knocks the jumper down, as a part of the power that the mission asks of the player.
    float PercentTriggerBehit = 0;
    std::vector<int> ListIndexJump{1};    // the jumper points by which it enters
    std::vector<int> ListIndexAttack{1};  // the jumper points to which it leaps back

    struct Life {
        int CurIndexJumpPosition = -1;         // in ListIndexJump; -1 before the first leap
        bool attacking = false;                // from the leap at the target until the decision to leap back
        double cacheCurHPTriggerBehit = 0;     // the jumper's health at the last ResetHPTriggerBehit
        std::int64_t frameStartCheckFall = 0;  // the first frame in which a body that lies still may get up
    } life;
};

// Nothing hurts the elite jumper while it is at a jumper point. It can be hurt in the air, and from an
// attack until it has leapt back. Each fall costs it a part of its health.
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

    void SetImmune(bool val);  // with true, nothing hurts the jumper, and `guard` shows
    bool IsImmune() const { return immune; }
    bool IsOutOfReach() const override { return IsImmune(); }

private:
    void ShowBlock(Vec3 point);  // shows that a hit has done no damage

    float FallDoneDamage = 0.2f;  // the part of its whole health that each fall costs
    ObjectRef guard;              // the effect that shows while nothing hurts the jumper
    bool immune = false;
};

}  // namespace Orvale
