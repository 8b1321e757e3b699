#include "zombies/kinds/two_heads/zombie_two_heads.h"

#include "effects/effect_pool_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/render/particle_system.h"
#include "player/player_controller.h"
#include "terms/damage_type.h"
#include "terms/effect_id.h"
#include "zombies/behaviours/zombie_state_behaviour.h"

namespace Orvale {

using engine::NameHash, engine::Vec3;

DESCRIBE(ZombieTwoHeads, Heads, ParHeadSpawn, FxHeadExplodeLeft, FxHeadExplodeRight)

// ---- A life

void ZombieTwoHeads::OnCreate() {
    curHead = curHeadBehitSkill = Heads.front();
    ZombieSpecialNew::OnCreate();
}

bool ZombieTwoHeads::StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index,
                                 float zombieRotate) {
    curHead = Heads[static_cast<std::size_t>(engine::Random::Range(0, 2))];
    MakeCurrent(*curHead);
    cacheDamageType = DamageType::Normal;
    for (const auto& head : Heads) head->animator->BeginAnew();
    const bool hasStarted = ZombieSpecialNew::StartAction(zombieID, appType, pos, index, zombieRotate);
    for (const auto& head : Heads) head->Init(totalHP);
    MatchHeadsToBody();
    return hasStarted;
}

void ZombieTwoHeads::HeadDead(Head& head) {
    if (const auto& burst = head.MyIndex == 0 ? FxHeadExplodeLeft : FxHeadExplodeRight) burst->Play();
    if (Other(head).IsDead())
        return ZombieBase::Dead(ZombiePart::None, AnimSkill::None, AnimStrength::Normal);
    SetBool(DAnimParam::IsDropEquipment, true);
    SetChoice(DAnimParam::HeadType, head.MyIndex);
    MakeCurrent(Other(head));
}

void ZombieTwoHeads::CreateHead() {
    Sound(EffectID::HeadRegenerate);
    if (ParHeadSpawn) ParHeadSpawn->Play();
}

void ZombieTwoHeads::Dead(ZombiePart, AnimSkill skill, AnimStrength strength, Skill_Type skillType) {
    if (isDeadAlready) return;
    SetCurTotalHP(0);  // the waves go by the health that is lost
    DieByClip(ZombiePart::Head, skill, strength, skillType);
    boxCollider->SetEnabled(false);
    if (!HandleDead(ZombiePart::None)) Despawn(false);
}

// ---- Three animators

void ZombieTwoHeads::SetBool(NameHash id, bool value) {
    ZombieSpecialNew::SetBool(id, value);
    for (const auto& head : Heads) head->animator->SetBool(id, value);
}

void ZombieTwoHeads::SetFloat(NameHash id, float value) {
    ZombieSpecialNew::SetFloat(id, value);
    for (const auto& head : Heads) head->animator->SetFloat(id, value);
}

void ZombieTwoHeads::SetInteger(NameHash id, int value) {
    ZombieSpecialNew::SetInteger(id, value);
    for (const auto& head : Heads) head->animator->SetInt(id, value);
}

void ZombieTwoHeads::SetTrigger(NameHash id) {
    ZombieSpecialNew::SetTrigger(id);
    for (const auto& head : Heads) head->animator->SetTrigger(id);
}

void ZombieTwoHeads::ResetTrigger(NameHash id) {
    ZombieSpecialNew::ResetTrigger(id);
    for (const auto& head : Heads) head->animator->ResetTrigger(id);
}

void ZombieTwoHeads::Sync(NameHash state, float normalizedTime) {
    for (const auto& head : Heads) head->Sync(state, normalizedTime);
}

void ZombieTwoHeads::MatchHeadsToBody() {
    for (const auto& head : Heads) head->animator->SetSpeed(animator->Speed());
}

// ---- Bites

engine::Vec2 ZombieTwoHeads::SetAnimAttack() {
    // While a head is being dropped, the parameter tells which one grows back.
    if (!GetBool(DAnimParam::IsDropEquipment)) SetChoice(DAnimParam::HeadType, curHead->MyIndex);
    return {0.46f, 0};
}

void ZombieTwoHeads::CheckAttackSpeed() {
    if (attackTimer > 0) {
        attackTimer -= engine::Time::Delta();
        SetBool(DAnimParam::IsCanAttack, false);
    } else if (curHead->IsCanAttack()) {
        SetBool(DAnimParam::IsCanAttack, true);
    }
}

void ZombieTwoHeads::AttackDone() {
    LockBite(true);
    MakeCurrent(*curHead);
    ZombieSpecialNew::AttackDone();
}

void ZombieTwoHeads::OnAttackEnd() {
    LockBite(false);
    curHead = Other(*curHead);
}

void ZombieTwoHeads::LockBite(bool isLocked) {
    animator->SetBool(DAnimParam::IsLockBehit, isLocked);
    curHead->animator->SetBool(DAnimParam::IsLockBehit, isLocked);
}

// ---- Damage

void ZombieTwoHeads::MakeCurrent(Head& head) {
    curHeadBehitSkill = head;
    headPart = head.detector;
    headCollider = head.detector->fastCollider;
}

void ZombieTwoHeads::ChooseHead(ZombiePart part) {
    for (const auto& head : Heads)
        if (head->detector->part == part && head->IsLive()) MakeCurrent(*head);
}

void ZombieTwoHeads::HeadBehitSkill(double damage, DamageType damageType, bool showsNumber) {
    if (curHeadBehitSkill->IsDead()) MakeCurrent(Other(*curHeadBehitSkill));
    if (curHeadBehitSkill->IsLive()) curHeadBehitSkill->Behit(damageType, damage, showsNumber);
}

void ZombieTwoHeads::BeHit(PartHit hit) {
    ChooseHead(hit.beHitPart);
    ZombieSpecialNew::BeHit(std::move(hit));
}

void ZombieTwoHeads::BeHitSkill(SkillHit hit) {
    ChooseHead(hit.part);
    ZombieSpecialNew::BeHitSkill(std::move(hit));
}

void ZombieTwoHeads::BehitOrtherPart(double damage, ZombiePart part, DamageType damageType) {
    if (!Has(ZombiePart::LeftWing | ZombiePart::RightWing, part)) return;
    cacheDamageType = damageType;
    SubTotalHP(damage);
}

bool ZombieTwoHeads::SubTotalHP(double damage) {
    HeadBehitSkill(damage, cacheDamageType, true);
    return true;
}

bool ZombieTwoHeads::BeHitWithoutAnim(const PlayerRef&, double dmg, float) {
    HeadBehitSkill(dmg, DamageType::Skill, false);
    return true;
}

void ZombieTwoHeads::ShowDmgInfo(const SkillHit& hit) {
    if (hit.player && hit.player->IsRelatingToMain()) cacheDamageType = ShownTypeOf(hit);
}

DamageType ZombieTwoHeads::GetCustomDmgType(DamageType input) {
    return input == DamageType::Critical ? DamageType::CritHeadshot : DamageType::Headshot;
}

void ZombieTwoHeads::HandleFireDamage(double dmg, const std::vector<ZombiePart>& parts) {
    ZombieSpecialNew::HandleFireDamage(dmg, parts);
    cacheDamageType = DamageType::Fire;
}

void ZombieTwoHeads::BeToxic() {
    const double dmg = toxicDamageDependOnCurHP > 0
                           ? std::max(toxicDamageDependOnCurHP * CurTotalHP() / 2, 1.0)
                           : onToxicDamage;
    if (!isDeadAlready) HeadBehitSkill(dmg, DamageType::AmmoCorrosiveDebuff, true);
}

// ---- Where it is hit and aimed at

bool ZombieTwoHeads::CheckHeadShot(BulletLine& line) {
    const bool wasHeadshot = isHeadshot;
    const bool meets = std::ranges::any_of(
        Heads, [&](const auto& head) { return CheckHeadShot(line, *head->detector->fastCollider); });
    isHeadshot = wasHeadshot;
    line.blockRaycast |= meets;
    return meets;
}

bool ZombieTwoHeads::IsCylindricalIntersect(Vec3 from, Vec3 to, float radius, Vec3& point) const {
    point = {};
    return std::ranges::any_of(Heads, [&](const auto& head) {
        return head->detector->fastCollider->IsCylindricalIntersect(from, to, radius, point);
    });
}

bool ZombieTwoHeads::CheckAimablePart(const ZombiePartDetectOnHit& part) {
    return Has(ZombiePart::LeftWing | ZombiePart::RightWing, part.part);
}

void ZombieTwoHeads::CheckAimablePart(std::vector<engine::Ref<FastCollider>>& colliders) {
    for (const auto& head : Heads)
        if (!head->IsDead()) colliders.push_back(head->detector->fastCollider);
}

void ZombieTwoHeads::ListDetectExplosion() {
    for (const auto& head : Heads) listDetectExplosion.emplace_back(head->detector->Object());
}

bool ZombieTwoHeads::InRangeBrokenThor(Vec3 forward, Vec3 center, float range) {
    bool reachesHead = false;
    for (const auto& head : Heads) {
        if (Distance(head->detector->Position() + forward * 0.5f, center) >= range) continue;
        MakeCurrent(*head);
        reachesHead = true;
    }
    return reachesHead && Dot(Position() + forward * 0.5f - center, forward) >= 0;
}

// ---- Held

void ZombieTwoHeads::FreezeZombie(const std::string& reason, const ObjectRef& stunEffect) {
    ZombieSpecialNew::FreezeZombie(reason, stunEffect);
    MatchHeadsToBody();
}

void ZombieTwoHeads::UnfreezeZombie(const std::string& reason) {
    ZombieSpecialNew::UnfreezeZombie(reason);
    MatchHeadsToBody();
}

void ZombieTwoHeads::SetAnimationSpeed(float animSp) {
    ZombieSpecialNew::SetAnimationSpeed(animSp);
    MatchHeadsToBody();
}

void ZombieTwoHeads::SpawnStunEffect(ObjectRef) {
    for (const auto& head : Heads) {
        if (!head->stunEffect) head->stunEffect = EffectPoolManager::instance()->SpawnEff("Effects/FX_Stun");
        if (!head->stunEffect) continue;
        headTop = head->HeadTop;  // where SetupStunAnchor hangs it
        SetupStunAnchor(*head->stunEffect);
    }
}

void ZombieTwoHeads::DespawnStunEffect(const PlayerRef&) {
    for (const auto& head : Heads) {
        stune_eff = std::exchange(head->stunEffect, nullptr);
        ZombieSpecialNew::DespawnStunEffect(nullptr);
    }
}

// ---- The states of the body's controller

// In the same state as OnAttack, which lands the blows.
class OnTwoHeadsAttack : public ZombieStateBehaviour<ZombieTwoHeads> {
    DESCRIBED(engine::StateBehaviour)
    void Exit() override { zombie->OnAttackEnd(); }
};
DESCRIBE(OnTwoHeadsAttack)

class OnTwoHeadsDropHead : public ZombieStateBehaviour<ZombieTwoHeads> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->SetBool(DAnimParam::IsLockBehit, true); }
    void Exit() override {
        zombie->SetBool(DAnimParam::IsLockBehit, true);
        zombie->SetBool(DAnimParam::IsDropEquipment, false);
    }
};
DESCRIBE(OnTwoHeadsDropHead)

class OnTwoHeadsCreateHead : public ZombieStateBehaviour<ZombieTwoHeads> {
    DESCRIBED(engine::StateBehaviour)
    void Exit() override { zombie->ClearBools({DAnimParam::IsLockBehit, DAnimParam::IsBehit}); }
};
DESCRIBE(OnTwoHeadsCreateHead)

class OnTwoHeadsLock : public ZombieStateBehaviour<ZombieTwoHeads> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->SetAgentIsStopped(true); }
};
DESCRIBE(OnTwoHeadsLock)

class OnTwoHeadsSync : public ZombieStateBehaviour<ZombieTwoHeads> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->Sync(State().name, State().progress); }
};
DESCRIBE(OnTwoHeadsSync)

}  // namespace Orvale
