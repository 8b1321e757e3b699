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

// The armoured car of the hijack, a battle of 30 seconds in which the player shoots money out of it. The code
// calls the hijack farm mode. The car neither moves nor attacks. Each hit throws a banknote out of it, and
// its parts break one after the other. When its health is used up, it explodes, and the battle is won.
//
// The objects of other enemies are used again after their death. The car is not, because it is a part of its
// scene.
class ZombieHumvee final : public ZombieBase {
    DESCRIBED(ZombieBase)
public:
    // The car of the last hijack. The result screen reads its health.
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
    void TakeDamage(double damage);  // also throws a banknote; with no health left, the battle is won
    bool isImmune() override;        // true when the battle is over

    std::vector<engine::Ref<HumveeComponent>> lst_HumveeComponents;
    engine::Ref<Eff_MoneyBurst> effMoneyBurst;

private:
    void OnFrame() override;
    void OnLateFrame() override { UpdateDistanceToTarget(); }
    void OnPartStruck(ZombiePartDetectOnHit& detector) override;
    void BehitOrtherPart(double damage, ZombiePart, DamageType) override { damageOnPart = damage; }
    void UpdateBurning();

    // The car has no body that could fall, flinch or lose a limb.
    void Dead(ZombiePart, AnimSkill, AnimStrength) override {}
    void Dead(ZombiePart, AnimSkill, AnimStrength, Skill_Type) override {}
    void ApplyRagdoll(const PlayerRef&, Vec3, Vec3, bool, Blaster*) override {}
    void DropPart(const PlayerRef&, ZombiePart, Vec3) override {}

    void FlashRed();
    void ToggleEmission();
    void CheckHPThreshold_Event();  // shows the cash and lets parts break, depending on the health
    void CalculateUpdateCashHP();   // sets `nextHp_UpdateCash`
    void WinBattle();
    void SetExplosion();  // lets all parts fly apart
    void SetOnAllMeshes(const std::string& property, engine::Colour colour);

    engine::Ref<engine::SoundSource> audSource_CashEff;
    engine::Ref<engine::SoundClip> audClip_CashEnd;           // sounds when the battle is won
    engine::Ref<engine::ParticleSystem> _psTarget;            // marks the car as the target
    std::vector<engine::Ref<engine::Collider>> wh_Colliders;  // the wheels
    std::vector<engine::Ref<engine::Solids>> mr;              // the meshes that flash and glow

    double nextHp_UpdateCash = 0;      // when the health has fallen to this, the HUD shows the new cash
    double damageOnPart = 0;           // the damage of the hit that BeHit is handling, with all bonuses
    std::size_t current_KeyEvent = 0;  // the index of the next share in dic_EventsHP
    engine::Tween flash;
};

}  // namespace Orvale
