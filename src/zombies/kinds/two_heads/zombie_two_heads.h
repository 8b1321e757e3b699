#pragma once

#include "zombies/kinds/two_heads/zombie_two_heads_head.h"
#include "zombies/zombie_special_new.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

// An enemy with two heads, each of which has its own health. All damage goes to one of them, the current
// head, even if the body was hit. A head that has been shot off grows back, so this enemy dies only when both
// heads are missing at the same time. The heads have animators of their own, which follow the body's
// animator.
class ZombieTwoHeads final : public ZombieSpecialNew {
    DESCRIBED(ZombieSpecialNew)
public:
    using Head = ZombieTwoHeads_Head;

    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override;
    void HeadDead(Head& head);  // a head calls this when it has lost all of its health
    void CreateHead();          // only the sound and the particles of a head that grows back
    using ZombieBase::Dead;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override;

    // ---- Three animators
    void SetBool(engine::NameHash id, bool value) override;
    void SetFloat(engine::NameHash id, float value) override;
    void SetInteger(engine::NameHash id, int value) override;
    void SetTrigger(engine::NameHash id) override;
    void ResetTrigger(engine::NameHash id) override;
    void Sync(engine::NameHash state, float normalizedTime);  // takes the heads to this state of the body

    // ---- The heads bite in turn
    AnimAttackType GetAttackType() override { return AnimAttackType::Bite; }
    engine::Vec2 SetAnimAttack() override;
    void CheckAttackSpeed() override;  // decides whether the next head may bite now
    using ZombieSpecialNew::AttackDone;
    void AttackDone() override;
    void OnAttackEnd();  // the other head bites next

    // ---- Damage
    using ZombieBase::BeHit;
    void BeHit(PartHit hit) override;
    void BeHitSkill(SkillHit hit) override;
    void BehitOrtherPart(double damage, ZombiePart part, DamageType damageType) override;  // a shot at a head
    bool SubTotalHP(double damage) override;
    bool BeHitWithoutAnim(const PlayerRef& player, double dmg, float skillRagdollForce) override;
    void ShowDmgInfo(const SkillHit& hit) override;
    using ZombieBase::GetCustomDmgType;
    DamageType GetCustomDmgType(DamageType input) override;
    void HandleFireDamage(double dmg, const std::vector<ZombiePart>& parts) override;
    void BeFire() override {}  // the heads burn in HandleFireDamage
    void BeToxic() override;
    void UpdateListHpShow() override {}  // there is no health bar for the body, because each head has its own

    // ---- Where it is hit and aimed at
    // Always the current head, whichever part is asked for.
    PartRef GetPart(ZombiePart) const override { return curHeadBehitSkill->detector; }
    using ZombieBase::CheckHeadShot;
    bool CheckHeadShot(BulletLine& line) override;
    // Whether a thick shot hits a head.
    bool IsCylindricalIntersect(Vec3 from, Vec3 to, float radius, Vec3& point) const;
    bool CheckAimablePart(const ZombiePartDetectOnHit& part) override;
    void CheckAimablePart(std::vector<engine::Ref<FastCollider>>& colliders) override;
    void ListDetectExplosion() override;
    bool InRangeBrokenThor(Vec3 forward, Vec3 center, float range) override;
    using ZombieBase::isBehindWall;
    bool isBehindWall(Vec3) override { return false; }  // this enemy always counts as seen

    void FreezeZombie(const std::string& reason, const ObjectRef& stunEffect) override;
    void UnfreezeZombie(const std::string& reason) override;
    void SetAnimationSpeed(float animSp) override;
    void SpawnStunEffect(ObjectRef effect) override;
    void DespawnStunEffect(const PlayerRef& player) override;

    std::vector<engine::Ref<Head>> Heads;  // the left one, then the right one

private:
    void OnCreate() override;
    Head& Other(const Head& head) const { return *Heads[head.MyIndex == 0 ? 1 : 0]; }
    void MakeCurrent(Head& head);      // the next damage goes to this head
    void ChooseHead(ZombiePart part);  // makes the head with this part the current one
    void HeadBehitSkill(double damage, DamageType damageType, bool showsNumber);  // hurts the current head
    void LockBite(bool isLocked);  // whether hits can't interrupt the bite
    void MatchHeadsToBody();       // lets the heads' clips play as fast as the body's

    engine::Ref<engine::ParticleSystem> ParHeadSpawn, FxHeadExplodeLeft, FxHeadExplodeRight;
    engine::Ref<Head> curHead;            // the head that bites next; not the "current head"
    engine::Ref<Head> curHeadBehitSkill;  // the current head, which takes the next damage
    DamageType cacheDamageType{};         // decides how the next damage number of a head looks
};

}  // namespace Orvale
