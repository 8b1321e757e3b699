#pragma once

#include "zombies/zombie_base.h"

namespace engine {
class ParticleSystem;
class SoundClip;
class SoundSource;
}  // namespace engine

namespace Orvale {

class Eff_MoneyBurst;
class HumveeComponent;

// The armoured car of the farm mode. It neither moves nor attacks: it loses banknotes and parts, burns, and
// explodes, which wins the battle. It has one life, and goes with its scene.
class ZombieHumvee final : public ZombieBase {
    DESCRIBED(ZombieBase)
public:
    static inline engine::Ref<ZombieHumvee> HumveeOnMap;

    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Humvee_1; }
    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::None; }
    void InitMeshes() override {}
    void ListDetectExplosion() override { listDetectExplosion.push_back(&Object()); }
    void CacheStateManager() override;

    void Init(int zombieid, double biasHealth, ZombieEgg* egg, int wave) override;
    void UpdateInit() override {}
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override;

    void BeHit(PartHit hit) override;
    void BeHitSkill(SkillHit hit) override;
    void TakeDamage(double damage);
    bool isImmune() override;  // once the battle is over

    std::vector<engine::Ref<HumveeComponent>> lst_HumveeComponents;
    engine::Ref<Eff_MoneyBurst> effMoneyBurst;

private:
    void OnFrame() override;
    void OnLateFrame() override { UpdateDistanceToTarget(); }
    void OnPartStruck(ZombiePartDetectOnHit& detector) override;
    void BehitOrtherPart(double damage, ZombiePart, DamageType) override { damageOnPart = damage; }
    void UpdateBurning();

    // It has no body that could fall, flinch or lose a limb.
    void Dead(ZombiePart, AnimSkill, AnimStrength) override {}
    void Dead(ZombiePart, AnimSkill, AnimStrength, Skill_Type) override {}
    void ApplyRagdoll(const PlayerRef&, Vec3, Vec3, bool, Blaster*) override {}
    void DropPart(const PlayerRef&, ZombiePart, Vec3) override {}

    void FlashRed();
    void ToggleEmission();
    void CheckHPThreshold_Event();
    void CalculateUpdateCashHP();
    void WinBattle();
    void SetExplosion();
    void SetOnAllMeshes(const std::string& property, engine::Colour colour);

    engine::Ref<engine::SoundSource> audSource_CashEff;
    engine::Ref<engine::SoundClip> audClip_CashEnd;
    engine::Ref<engine::ParticleSystem> _psTarget;
    std::vector<engine::Ref<engine::Collider>> wh_Colliders;
    std::vector<engine::Ref<engine::Solids>> mr;

    double nextHp_UpdateCash = 0;
    double damageOnPart = 0;           // of the hit that is being handled, with all that changes it
    std::size_t current_KeyEvent = 0;  // the next of dic_EventsHP: each runs once
    engine::Tween flash;
};

}  // namespace Orvale
