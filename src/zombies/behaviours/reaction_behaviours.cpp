#include "core/is_one_of.h"
#include "engine/core/time.h"
#include "zombies/behaviours/zombie_state_behaviour.h"

namespace Orvale {

// The flinch from a bullet. Its first half can't be begun anew, and a hit leg gives way on a layer of its
// own.
class OnBehit : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    static constexpr int kLegs = ZombieNormalNew::LegsBehit_Layer;

    void Enter() override {
        zombie->SetAgentIsStopped(true);
        zombie->SetBool(DAnimParam::IsBehit, false);
        zombie->SetBool(DAnimParam::IsLockBehit, true);
        curVelocity = 0;
    }
    void Frame(float progress) override {
        if (!IsFading()) zombie->SetBool(DAnimParam::IsLockBehit, progress < 0.5f);
        const bool legGivesWay =
            !IsFading() && zombie->behitType >= BehitType::LeftLegUpper &&
            !IsOneOf(zombie->equipmentState, {EquipmentState::SkatingShoes, EquipmentState::R_Drill});
        zombie->SetLayerWeight(
            kLegs, engine::SmoothDamp(zombie->GetLayerWeightVal(kLegs), legGivesWay ? 1.0f : 0.0f,
                                      curVelocity, 0.05f, engine::kInfinity, engine::Time::Delta()));
    }
    void Exit() override {
        zombie->ClearBools({DAnimParam::IsBehit, DAnimParam::IsLockBehit});
        zombie->SetLayerWeight(kLegs, 0);
    }

    float curVelocity = 0;
};
DESCRIBE(OnBehit)

class OnBehitSkill : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->SetAgentIsStopped(true);
        zombie->SetBool(DAnimParam::IsBehitSkill, false);
        zombie->SetBool(DAnimParam::IsLockBehitSkill, true);
        zombie->IsSpecicalState = true;
    }
    void Frame(float progress) override {
        if (!IsFading()) zombie->SetBool(DAnimParam::IsLockBehitSkill, progress < normalizedTime);
    }
    void Exit() override {
        zombie->ClearBools({DAnimParam::IsBehitSkill, DAnimParam::IsLockBehitSkill});
        zombie->IsSpecicalState = false;
    }

    float normalizedTime = 0;
};
DESCRIBE(OnBehitSkill, normalizedTime)

// Held in place by a skill.
class OnLock : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        if (zombie->GetBool(DAnimParam::IsDropEquipment)) zombie->DropEquipmentDone();
        zombie->ClearBools({DAnimParam::IsDropEquipment, DAnimParam::IsBehitSkill, DAnimParam::IsBehit});
        zombie->SetAgentIsStopped(true);
    }
    void Exit() override {
        if (ResumeAgentWhenExist) zombie->SetAgentIsStopped(false);
    }

    bool ResumeAgentWhenExist = true;
};
DESCRIBE(OnLock, ResumeAgentWhenExist)

// The fall after which it crawls.
class OnLostLeg : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->ClearBools({DAnimParam::IsDropEquipment, DAnimParam::IsBehitSkill, DAnimParam::IsBehit});
        zombie->UpdateLostLegRotation(true);
    }
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= 0.75f)) zombie->SetChoice(DAnimParam::BodyState, BodyState::LostLeg);
    }
    void Exit() override {
        Frame(1);
        zombie->LostLegDone();
    }
};
DESCRIBE(OnLostLeg)

// Hemmed in by others, it stands for a while before it tries again.
class OnCantMove : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->SetAgentIsStopped(true);
        time = 3;
    }
    void Frame(float) override {
        if ((time -= engine::Time::Delta()) <= 0 || zombie->curDistanceToTarget > 7)
            zombie->SetBool(DAnimParam::IsCanMove, true);
    }

    float time = 0;
};
DESCRIBE(OnCantMove)

// ---- Gear that falls from its hands

class OnDropEquipment : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Exit() override {
        if (State().progress < 1) zombie->DropEquipmentDone();  // cut short
    }
};
DESCRIBE(OnDropEquipment)

class OnDrinkDrop : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Exit() override { zombie->DropEquipmentDone(); }
};
DESCRIBE(OnDrinkDrop)

class OnSteppingStone : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float) override {
        if (!moment.ComesNow(!IsFading())) return;
        zombie->DropEquipmentDone();
        animator->CrossFade(DAnimParam::Idle, 0.2f * State().length);
    }
};
DESCRIBE(OnSteppingStone)

}  // namespace Orvale
