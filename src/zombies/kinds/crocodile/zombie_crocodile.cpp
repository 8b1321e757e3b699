#include "battle/gameplay.h"
#include "effects/effect_pool_manager.h"
#include "engine/animation/animator.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation_agent.h"
#include "zombies/d_anim_param.h"
#include "zombies/kinds/prowler.h"

namespace Orvale {

// The crocodile creeps up to the player while he looks elsewhere. While he looks at it, it lies still like a
// log. When a gun hits it, it stops hiding and rushes at him.
class ZombieCrocodile final : public Prowler {
    DESCRIBED(ZombieSpecialNew)
public:
    enum class MyState {
        None,
        Detecting,      // decides at once between Hiding and Saw
        Hiding,         // the player doesn't see it, so it creeps up
        Saw,            // the player sees it, so it lies still
        Rush,           // runs at the player, whether he looks or not
        TargetReached,  // attacks
    };

    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::Crocodile; }
    AnimAttackType GetAttackType() override { return AnimAttackType::Crocodile; }
    float GetAttackRange() override { return AttackRange; }
    void Explode(ZombiePart) override {}  // the crocodile can't lose its head or a leg

    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        const bool hasStarted = Prowler::StartAction(zombieID, appType, pos, index, zombieRotate);
        SetAgentEnable(true);
        myState = MyState::None;  // so that SetMyState begins anew
        SetMyState(MyState::Detecting);
        return hasStarted;
    }

    // Whether the crocodile has to lie still because the player sees it. If only crocodiles are left, this is
    // always false, so they come closer even while he looks at them.
    bool IsSaw() override {
        const bool mayPretend =
            curDistanceToTarget > rangeNoSaw &&
            !Gameplay::instance()->OnlyZombieLeftByType(engine::Index(ZombieModel::Crocodile));
        const bool isSeen = mayPretend && Prowler::IsSaw();
        SetBool(DAnimParam::IsSaw, isSeen);
        return isSeen;
    }

    using ZombieBase::BeHit;
    void BeHit(PartHit hit) override {
        Prowler::BeHit(hit);
        if (hit.gunDmg) SetMyState(MyState::Rush);
    }
    void BeHitSkill(SkillHit hit) override {
        Prowler::BeHitSkill(hit);
        if (IsGunfire(hit)) SetMyState(MyState::Rush);
    }

    void SetIsTargetReached(bool value) override {
        Prowler::SetIsTargetReached(value);
        if (value) SetMyState(MyState::TargetReached);
    }
    // Other enemies walk through a crocodile that lies still, and make way for a crocodile that moves. So the
    // usual priority is ignored.
    void SetAgentPriority(int) override {
        constexpr int kLast = 100, kAmongFirst = 2;
        Prowler::SetAgentPriority(myState == MyState::Saw ? kLast : kAmongFirst);
        SetAgentQuality(myState == MyState::Saw ? engine::Avoidance::None : engine::Avoidance::High);
    }
    // A crocodile that lies still on purpose is not stuck, so this isn't checked. But if nothing could hurt
    // it for a minute, it is checked all the same.
    void UpdateCheckStuck() override {
        if (IsOnItsWay() || IsSafeForTooLong()) Prowler::UpdateCheckStuck();
    }
    void SetAnimationSpeed(float animSp) override {
        Prowler::SetAnimationSpeed(animSp);
        if (myState == MyState::Saw) animator->SetSpeed(0);
    }
    // Called when a freeze ends. The crocodile moves on only if it was on its way.
    void UnfreezeResetPath() override {
        if (myState != MyState::Saw) Prowler::UnfreezeResetPath();
        if (IsOnItsWay()) Advance();
    }

private:
    bool IsOnItsWay() const { return myState == MyState::Hiding || myState == MyState::Rush; }

    void OnFrame() override {
        Prowler::OnFrame();
        if (!IsActing() || !IsLiving()) return;
        if (IsOnItsWay()) LeanIntoBend();
        if (myState == MyState::Hiding || myState == MyState::Saw)
            SetMyState(IsSaw() ? MyState::Saw : MyState::Hiding);
        else if (myState == MyState::TargetReached && !GetBool(DAnimParam::IsTargetReached))
            SetMyState(MyState::Detecting);
    }

    // Makes the long body turn slowly in sharp bends. `desRot` is the direction to which it turns.
    void LeanIntoBend() {
        constexpr float kSharpBend = 10;    // degrees
        constexpr float kTurnSpeed = 0.1f;  // a larger value turns the body faster
        const Vec3 heading = NewAgent->Velocity().Flat();
        if (heading != Vec3{} && Angle(Object().Forward(), heading) > kSharpBend)
            desRot = Lerp(Turn(), engine::Rotation::Look(heading), engine::Time::Delta() * kTurnSpeed);
    }

    void SetMyState(MyState state) {
        const bool isNew = state != myState;
        myState = state;
        if (!isNew) return;
        if (IsOnItsWay()) return Advance();
        if (state == MyState::Detecting) {
            // Without `force`, the health bar comes back with the next hit.
            EffectPoolManager::instance()->HideHPBarZB(*GetHpObject(), /*force=*/false);
            return SetMyState(IsSaw() ? MyState::Saw : MyState::Hiding);
        }
        SetAgentIsStopped(true);
        if (state != MyState::Saw) return;  // TargetReached needs nothing more
        desRot = Turn();
        animator->SetSpeed(0);
    }

    void Advance() {
        if (beingFrozen) return;  // UnfreezeResetPath calls this function again
        SetAgentIsStopped(false);
        SetMoveSpeed(myState == MyState::Rush ? rushMoveSpeed : originalSpeed);
        animator->SetSpeed(animSpeed);
        UpdateDestination();
    }

    float rushMoveSpeed = 6;  // metres a second
    float AttackRange = 3;    // metres
    float rangeNoSaw = 6;     // metres; nearer to the player the crocodile no longer pretends to be a log
    MyState myState = MyState::None;
};
DESCRIBE(ZombieCrocodile, rushMoveSpeed, AttackRange, rangeNoSaw)

}  // namespace Orvale
