#pragma once

#include "engine/audio/sound_source.h"
#include "engine/core/random.h"
#include "engine/navigation/navigation_agent.h"
#include "terms/effect_id.h"
#include "zombies/d_anim_param.h"
#include "zombies/kinds/prowler.h"

namespace Orvale {

// Fast. From level 2 on it pounces from afar, once, unless it is hurt badly while it crouches. The hellhound,
// level 3, comes over the player's shoulder, and what hurts it on its way counts, too.
class ZombieDogNew final : public Prowler {
    DESCRIBED(ZombieSpecialNew)
public:
    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::Dog; }
    AnimAttackType GetAttackType() override { return AnimAttackType::DogBite; }

    void Init(int zombieid, double biasHealth, ZombieEgg* egg, int wave) override {
        ZombieNormalNew::Init(zombieid, biasHealth, egg, wave);
    }
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        constexpr float kPounce = 5;  // metres
        const bool hasStarted = Prowler::StartAction(zombieID, appType, pos, index, zombieRotate);
        SetBool(DAnimParam::HaveSpecialAttack, zbLevel >= 2);
        additionalAttackRange = zbLevel >= 2 ? kPounce : 0;
        SetFury(false);
        return hasStarted;
    }

    void SetAgentSpeed() override {
        NewAgent->SetSpeed(moveSpeed);
        SetApplyRootMotion(false);
    }
    bool IsTargetReached(bool) override {
        return curDistanceToTarget < GetAttackRange() + additionalAttackRange &&
               (!IsHellhound() || CanBeShot());
    }

    void CheckHPRateWhenStartSpecialAttack() {
        hpRateAtStartSpecialAttack = IsHellhound() ? 1 : CurTotalHP() / totalHP;
    }
    void CheckCancleSpecialAttack() {
        const double lost = hpRateAtStartSpecialAttack - CurTotalHP() / totalHP;
        if (!InBlockStep() || lost <= (IsHellhound() ? hellhoundLetsGoAt : hpRateLoseCancleSpecialAttack))
            return;
        ClearBools({DAnimParam::InBlockStep, DAnimParam::IsLock});
        additionalAttackRange = 0;
        SetFury(false);
        if (IsHellhound()) Sound(EffectID::dogDeath);  // it whines
    }
    void Growl() {
        if (!IsHellhound()) return Sound(EffectID::DogGrowl, engine::Random::Range(-0.1f, 0.1f));
        SetFury(true);
        fury->Get<engine::SoundSource>()->Play();
    }
    void SetFury(bool isOn) { fury->SetActive(isOn); }

    using Prowler::Dead;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override {
        SetFury(false);
        Prowler::Dead(part, skill, strength, skillType);
    }

    float additionalAttackRange = 0;
    float hpRateLoseCancleSpecialAttack = 0.25f, hellhoundLetsGoAt = 0.5f;  // shares of its health
    ObjectRef fury;  // the hellhound's embers and its snarl, from its leap to its bite

private:
    bool IsHellhound() const { return zbLevel == 3; }
    bool CanBeShot();  // else it stands where he can't turn, and comes nearer
    void OnFrame() override {
        Prowler::OnFrame();
        if (IsActing() && !beLocked) SetBool(DAnimParam::IsLock, false);
    }

    double hpRateAtStartSpecialAttack = 1;
};

}  // namespace Orvale
