#pragma once

#include <string>

#include "zombies/classic/zombie_charger.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

// The classic kinds whose one attack is their death. They take hits more simply than the others: no
// armour, no lost limbs, and nothing throws them.
class ZombieExploder : public ZombieCharger {
    DESCRIBED(ZombieCharger)
public:
    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::None; }
    void ApplyRagdollByGunForceInSecond(Vec3, Vec3, float, float, bool) override {}
    void BeHitDelay(Vec3 pointHit, Vec3 dir, ShowHPType showHpType,
                    std::vector<ZombiePart>& beHitPart) override;
    void BeHitSkill(SkillHit hit) override;

protected:
    void OnCreate() override;
    void Strike() override { BlowUp(); }
    virtual void BlowUp() = 0;
    bool DieByOwnHand();  // false when it is dead already
    bool IsTargetInBlast() {
        return targetPlayer() && Distance(Position(), GetTargetPosition()) <= rangeExplore;
    }
    void RemoveAfter(float seconds);
    float RestOfRage() const { return RemainingRage(); }
    virtual bool IsWet() const { return false; }  // it catches no fire, and no skill takes root in it

    float rangeExplore = 3;
    std::string boomExplore;
    engine::Ref<engine::ParticleSystem> EffBeginDead;

private:
    void LoseToSkill(const SkillHit& hit);
    void FallToSkill(const SkillHit& hit);
    void SufferSkill(const SkillHit& hit);
    engine::Routine<> AutoDestroy(float seconds);
};

}  // namespace Orvale
