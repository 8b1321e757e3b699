#include "core/is_one_of.h"
#include "engine/core/time.h"
#include "zombies/behaviours/zombie_state_behaviour.h"

namespace Orvale {

// The flinch from a bullet. `IsLockBehit` keeps further bullets from starting the clip again during its first
// half. If a leg was hit, an additional layer of the animator lets it give way.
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
        // The legs are the last values of BehitType. Enemies on skates or with a drill keep standing firmly.
        const bool legGivesWay =
            !IsFading() && zombie->behitType >= BehitType::LeftLegUpper &&
            !IsOneOf(zombie->equipmentState, {EquipmentState::SkatingShoes, EquipmentState::R_Drill});
        constexpr float kSmoothTime = 0.05f;  // seconds
        const float weight =
            engine::SmoothDamp(zombie->GetLayerWeightVal(kLegs), legGivesWay ? 1.0f : 0.0f, curVelocity,
                               kSmoothTime, /*maxSpeed=*/engine::kInfinity, engine::Time::Delta());
        zombie->SetLayerWeight(kLegs, weight);
    }
    void Exit() override {
        zombie->ClearBools({DAnimParam::IsBehit, DAnimParam::IsLockBehit});
        zombie->SetLayerWeight(kLegs, 0);
    }

    float curVelocity = 0;  // how fast the layer's weight changes; SmoothDamp needs it in the next frame
};
DESCRIBE(OnBehit)

// The flinch from a skill.
class OnBehitSkill : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->SetAgentIsStopped(true);
        zombie->SetBool(DAnimParam::IsBehitSkill, false);
        zombie->SetBool(DAnimParam::IsLockBehitSkill, true);
        zombie->IsSpecicalState = true;  // nothing reads this field
    }
    void Frame(float progress) override {
        if (!IsFading()) zombie->SetBool(DAnimParam::IsLockBehitSkill, progress < normalizedTime);
    }
    void Exit() override {
        zombie->ClearBools({DAnimParam::IsBehitSkill, DAnimParam::IsLockBehitSkill});
        zombie->IsSpecicalState = false;
    }

    float normalizedTime = 0;  // the part of the clip in which no skill can start it again
};
DESCRIBE(OnBehitSkill, normalizedTime)

// The enemy is held in place by a skill.
class OnLock : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        // The skill may have interrupted him while gear fell from his hands.
        if (zombie->GetBool(DAnimParam::IsDropEquipment)) zombie->DropEquipmentDone();
        zombie->ClearBools({DAnimParam::IsDropEquipment, DAnimParam::IsBehitSkill, DAnimParam::IsBehit});
        zombie->SetAgentIsStopped(true);
    }
    void Exit() override {
        if (ResumeAgentWhenExist) zombie->SetAgentIsStopped(false);
    }

    // Whether the enemy's agent walks on at the exit. If not, the next state has to start the agent.
    bool ResumeAgentWhenExist = true;
};
DESCRIBE(OnLock, ResumeAgentWhenExist)

// The enemy has lost a leg: he falls, and crawls from then on.
class OnLostLeg : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->ClearBools({DAnimParam::IsDropEquipment, DAnimParam::IsBehitSkill, DAnimParam::IsBehit});
        zombie->UpdateLostLegRotation(/*raycast=*/true);  // lays him along the slope of the ground
    }
    void Frame(float progress) override {
        constexpr float kLiesFrom = 0.75f;  // part of the clip
        const bool liesNow = moment.ComesNow(progress >= kLiesFrom);
        if (liesNow) zombie->SetChoice(DAnimParam::BodyState, BodyState::LostLeg);
    }
    void Exit() override {
        Frame(1);  // if the state was cut short, he lies now
        zombie->LostLegDone();
    }
};
DESCRIBE(OnLostLeg)

// Other enemies block the way (see Walking::CheckProgress). The enemy rests before he tries again, unless his
// target is far away.
class OnCantMove : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    static constexpr float kRest = 3;       // seconds
    static constexpr float kFarTarget = 7;  // metres

    void Enter() override {
        zombie->SetAgentIsStopped(true);
        time = kRest;
    }
    void Frame(float) override {
        time -= engine::Time::Delta();
        if (time <= 0 || zombie->curDistanceToTarget > kFarTarget)
            zombie->SetBool(DAnimParam::IsCanMove, true);  // ends the rest
    }

    float time = 0;  // seconds that are left of the rest
};
DESCRIBE(OnCantMove)

// ---- Gear that falls from the enemy's hands. DropEquipmentDone lets him walk and attack again

class OnDropEquipment : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Exit() override {
        // After a whole clip comes the state "Dropped", whose OnSteppingStone makes this call.
        const bool isCutShort = State().progress < 1;
        if (isCutShort) zombie->DropEquipmentDone();
    }
};
DESCRIBE(OnDropEquipment)

// The bottle from which an enemy drinks was shot out of his hand.
class OnDrinkDrop : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Exit() override { zombie->DropEquipmentDone(); }
};
DESCRIBE(OnDrinkDrop)

// The moment after gear has fallen. The behaviour ends the drop and fades to the idle state. There is no
// stone: the name only comes from the controllers' files.
class OnSteppingStone : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float) override {
        if (!moment.ComesNow(!IsFading())) return;
        zombie->DropEquipmentDone();
        const float fadeSeconds = 0.2f * State().length;
        animator->CrossFade(DAnimParam::Idle, fadeSeconds);
    }
};
DESCRIBE(OnSteppingStone)

}  // namespace Orvale
