#pragma once

#include "zombies/kinds/two_heads/zombie_two_heads_head.h"
#include "zombies/zombie_special_new.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

// Its heads carry all its health: a hit anywhere goes to one of them, the current one. A head that is shot
// off grows back, so it dies only when both are gone at once. The heads' animators follow the body's.
class ZombieTwoHeads final : public ZombieSpecialNew {
    DESCRIBED(ZombieSpecialNew)
public:
    using Head = ZombieTwoHeads_Head;

    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override;
    void HeadDead(Head& head);
    void CreateHead();
    using ZombieBase::Dead;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override;

    // ---- Three animators
    void SetBool(engine::NameHash id, bool value) override;
    void SetFloat(engine::NameHash id, float value) override;
    void SetInteger(engine::NameHash id, int value) override;
    void SetTrigger(engine::NameHash id) override;
    void ResetTrigger(engine::NameHash id) override;
    void Sync(engine::NameHash state, float normalizedTime);

    // ---- The heads bite in turn
    AnimAttackType GetAttackType() override { return AnimAttackType::Bite; }
    engine::Vec2 SetAnimAttack() override;
    void CheckAttackSpeed() override;
    using ZombieSpecialNew::AttackDone;
    void AttackDone() override;
    void OnAttackEnd();

    // ---- Damage
    using ZombieBase::BeHit;
    void BeHit(PartHit hit) override;
    void BeHitSkill(SkillHit hit) override;
    void BehitOrtherPart(double damage, ZombiePart part, DamageType damageType) override;
    bool SubTotalHP(double damage) override;
    bool BeHitWithoutAnim(const PlayerRef& player, double dmg, float skillRagdollForce) override;
    void ShowDmgInfo(const SkillHit& hit) override;
    using ZombieBase::GetCustomDmgType;
    DamageType GetCustomDmgType(DamageType input) override;
    void HandleFireDamage(double dmg, const std::vector<ZombiePart>& parts) override;
    void BeFire() override {}
    void BeToxic() override;
    void UpdateListHpShow() override {}

    // ---- Where it is hit and aimed at
    PartRef GetPart(ZombiePart) const override { return curHeadBehitSkill->detector; }
    using ZombieBase::CheckHeadShot;
    bool CheckHeadShot(BulletLine& line) override;
    bool IsCylindricalIntersect(Vec3 from, Vec3 to, float radius, Vec3& point) const;  // with a head
    bool CheckAimablePart(const ZombiePartDetectOnHit& part) override;
    void CheckAimablePart(std::vector<engine::Ref<FastCollider>>& colliders) override;
    void ListDetectExplosion() override;
    bool InRangeBrokenThor(Vec3 forward, Vec3 center, float range) override;
    using ZombieBase::isBehindWall;
    bool isBehindWall(Vec3) override { return false; }

    void FreezeZombie(const std::string& reason, const ObjectRef& stunEffect) override;
    void UnfreezeZombie(const std::string& reason) override;
    void SetAnimationSpeed(float animSp) override;
    void SpawnStunEffect(ObjectRef effect) override;
    void DespawnStunEffect(const PlayerRef& player) override;

    std::vector<engine::Ref<Head>> Heads;  // left, right

private:
    void OnCreate() override;
    Head& Other(const Head& head) const { return *Heads[head.MyIndex == 0 ? 1 : 0]; }
    void MakeCurrent(Head& head);
    void ChooseHead(ZombiePart part);
    void HeadBehitSkill(double damage, DamageType damageType, bool showsNumber);
    void LockBite(bool isLocked);
    void MatchHeadsToBody();

    engine::Ref<engine::ParticleSystem> ParHeadSpawn, FxHeadExplodeLeft, FxHeadExplodeRight;
    engine::Ref<Head> curHead;  // whose turn it is to bite
    engine::Ref<Head> curHeadBehitSkill;
    DamageType cacheDamageType{};  // of the next number that a head shows
};

}  // namespace Orvale
