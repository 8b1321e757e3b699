#include "battle/gameplay.h"
#include "effects/effect_pool_manager.h"
#include "engine/animation/animator.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation_agent.h"
#include "zombies/d_anim_param.h"
#include "zombies/kinds/prowler.h"

namespace Orvale {

// Creeps up while the player looks elsewhere, and lies like a log while he looks. Once shot at, it rushes.
class ZombieCrocodile final : public Prowler {
    DESCRIBED(ZombieSpecialNew)
public:
    enum class MyState { None, Detecting, Hiding, Saw, Rush, TargetReached };

    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::Crocodile; }
    AnimAttackType GetAttackType() override { return AnimAttackType::Crocodile; }
    float GetAttackRange() override { return AttackRange; }
    void Explode(ZombiePart) override {}

    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        const bool hasStarted = Prowler::StartAction(zombieID, appType, pos, index, zombieRotate);
        SetAgentEnable(true);
        myState = MyState::None;
        SetMyState(MyState::Detecting);
        return hasStarted;
    }

    bool IsSaw() override {
        const bool isSeen =
            curDistanceToTarget > rangeNoSaw &&
            !Gameplay::instance()->OnlyZombieLeftByType(engine::Index(ZombieModel::Crocodile)) &&
            Prowler::IsSaw();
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
    // Others walk through one that lies still, and make way for one that moves.
    void SetAgentPriority(int) override {
        Prowler::SetAgentPriority(myState == MyState::Saw ? 100 : 2);
        SetAgentQuality(myState == MyState::Saw ? engine::Avoidance::None : engine::Avoidance::High);
    }
    void UpdateCheckStuck() override {
        if (IsOnItsWay() || IsSafeForTooLong()) Prowler::UpdateCheckStuck();
    }
    void SetAnimationSpeed(float animSp) override {
        Prowler::SetAnimationSpeed(animSp);
        if (myState == MyState::Saw) animator->SetSpeed(0);
    }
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

    void LeanIntoBend() {
        const Vec3 heading = NewAgent->Velocity().Flat();
        if (heading != Vec3{} && Angle(Object().Forward(), heading) > 10)
            desRot = Lerp(Turn(), engine::Rotation::Look(heading), engine::Time::Delta() * 0.1f);
    }

    void SetMyState(MyState state) {
        if (std::exchange(myState, state) == state) return;
        if (IsOnItsWay()) return Advance();
        if (state == MyState::Detecting) {
            EffectPoolManager::instance()->HideHPBarZB(*GetHpObject(), false);
            return SetMyState(IsSaw() ? MyState::Saw : MyState::Hiding);
        }
        SetAgentIsStopped(true);
        if (state != MyState::Saw) return;
        desRot = Turn();
        animator->SetSpeed(0);
    }

    // A frozen one goes on when it thaws.
    void Advance() {
        if (beingFrozen) return;
        SetAgentIsStopped(false);
        SetMoveSpeed(myState == MyState::Rush ? rushMoveSpeed : originalSpeed);
        animator->SetSpeed(animSpeed);
        UpdateDestination();
    }

    float rushMoveSpeed = 6, AttackRange = 3;
    float rangeNoSaw = 6;  // nearer than this it no longer pretends
    MyState myState = MyState::None;
};
DESCRIBE(ZombieCrocodile, rushMoveSpeed, AttackRange, rangeNoSaw)

}  // namespace Orvale
