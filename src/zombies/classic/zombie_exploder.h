#pragma once

#include <string>

#include "zombies/classic/zombie_charger.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

// A classic enemy who attacks by exploding, which also kills him: the Boomer and the Toad. Hits do less to
// him than to others: he has no armour, loses no limbs, and nothing throws him about.
class ZombieExploder : public ZombieCharger {
    DESCRIBED(ZombieCharger)
public:
    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::None; }
    void ApplyRagdollByGunForceInSecond(Vec3, Vec3, float, float, bool) override {}
    // Reacts to the shots of the last frame.
    void BeHitDelay(Vec3 pointHit, Vec3 dir, ShowHPType showHpType,
                    std::vector<ZombiePart>& beHitPart) override;
    void BeHitSkill(SkillHit hit) override;

protected:
    void OnCreate() override;
    void Strike() override { BlowUp(); }
    virtual void BlowUp() = 0;
    bool DieByOwnHand();  // dies without a hit; returns false if he is dead already
    bool IsTargetInBlast() {
        return targetPlayer() && Distance(Position(), GetTargetPosition()) <= rangeExplore;
    }
    void RemoveAfter(float seconds);
    // The seconds for which the player's rage still slows him, or 0.
    float RestOfRage() const { return RemainingRage(); }
    // Whether he is wet, like the Toad: a wet enemy doesn't burn, and most skills have no lasting effects on
    // him.
    virtual bool IsWet() const { return false; }

    float rangeExplore = 3;                            // metres in which his explosion hurts the player
    std::string boomExplore;                           // the effect of his explosion
    engine::Ref<engine::ParticleSystem> EffBeginDead;  // plays from his death until he is removed

private:
    // ---- A hit by a skill: it takes health, and then has effects on a dead or on a living enemy.
    void LoseToSkill(const SkillHit& hit);
    void FallToSkill(const SkillHit& hit);
    void SufferSkill(const SkillHit& hit);
    engine::Routine<> AutoDestroy(float seconds);
};

}  // namespace Orvale
