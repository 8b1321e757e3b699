#pragma once

#include "engine/audio/sound_source.h"
#include "engine/core/random.h"
#include "engine/navigation/navigation_agent.h"
#include "terms/effect_id.h"
#include "zombies/d_anim_param.h"
#include "zombies/kinds/prowler.h"

namespace Orvale {

// A fast enemy that runs up to the player and bites him. The pouncing dog (level 2) first crouches some
// metres away and pounces on him, once in its life. The player stops the pounce by taking enough of its
// health while it crouches.
//
// The hellhound (level 3) appears by a leap over the player's shoulder (leap_over_player.cpp). Then it
// pounces like the pouncing dog, but all the health that it has lost since its appearance helps to stop the
// pounce.
class ZombieDogNew final : public Prowler {
    DESCRIBED(ZombieSpecialNew)
public:
    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::Dog; }
    AnimAttackType GetAttackType() override { return AnimAttackType::DogBite; }

    // The Init of the direct base class is skipped on purpose, because it doesn't start the agent.
    void Init(int zombieid, double biasHealth, ZombieEgg* egg, int wave) override {
        ZombieNormalNew::Init(zombieid, biasHealth, egg, wave);
    }
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        constexpr float kPounce = 5;  // metres that the pounce reaches beyond a bite
        const bool hasStarted = Prowler::StartAction(zombieID, appType, pos, index, zombieRotate);
        SetBool(DAnimParam::HaveSpecialAttack, zbLevel >= 2);
        additionalAttackRange = zbLevel >= 2 ? kPounce : 0;
        SetFury(false);
        return hasStarted;
    }

    void SetAgentSpeed() override {
        NewAgent->SetSpeed(moveSpeed);
        SetApplyRootMotion(false);  // the agent moves the dog, not the clip
    }
    bool IsTargetReached(bool) override {
        return curDistanceToTarget < GetAttackRange() + additionalAttackRange &&
               (!IsHellhound() || CanBeShot());
    }

    // ---- The pounce, which is called special attack in the code. CheckHPRateWhenStartSpecialAttack
    // remembers the health at its beginning. CheckCancleSpecialAttack gives the pounce up if too much health
    // has been lost since.
    void CheckHPRateWhenStartSpecialAttack() {
        hpRateAtStartSpecialAttack = IsHellhound() ? 1 : CurTotalHP() / totalHP;
    }
    void CheckCancleSpecialAttack() {
        const double lost = hpRateAtStartSpecialAttack - CurTotalHP() / totalHP;
        const float enough = IsHellhound() ? hellhoundLetsGoAt : hpRateLoseCancleSpecialAttack;
        if (!InBlockStep() || lost <= enough) return;
        ClearBools({DAnimParam::InBlockStep, DAnimParam::IsLock});
        additionalAttackRange = 0;
        SetFury(false);
        if (IsHellhound()) Sound(EffectID::dogDeath);  // the whine of a dying dog; the hellhound lives on
    }
    void Growl() {
        if (!IsHellhound()) return Sound(EffectID::DogGrowl, /*addPitch=*/engine::Random::Range(-0.1f, 0.1f));
        SetFury(true);
        fury->Get<engine::SoundSource>()->Play();
    }
    void SetFury(bool isOn) { fury->SetActive(isOn); }  // only a look and a sound; see `fury`

    using Prowler::Dead;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override {
        SetFury(false);
        Prowler::Dead(part, skill, strength, skillType);
    }

    float additionalAttackRange = 0;  // metres; above 0 until it has pounced
    // The shares of its health that a pouncing dog and a hellhound must lose to give up the pounce.
    float hpRateLoseCancleSpecialAttack = 0.25f, hellhoundLetsGoAt = 0.5f;
    ObjectRef fury;  // the embers and the snarl of a hellhound, from its appearance to its bite

private:
    bool IsHellhound() const { return zbLevel == 3; }
    // Whether the player can turn to the dog. A hellhound doesn't attack from a place where he can't.
    bool CanBeShot();
    // The animator's parameter `IsLock` must not stay set when no skill holds the dog any more.
    void OnFrame() override {
        Prowler::OnFrame();
        if (IsActing() && !beLocked) SetBool(DAnimParam::IsLock, false);
    }

    double hpRateAtStartSpecialAttack = 1;  // from 0 to 1
};

}  // namespace Orvale
