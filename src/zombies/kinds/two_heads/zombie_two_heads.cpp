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

namespace {

// ZombiePart has no values for two heads, so the left head is a LeftWing, and the right head a RightWing.
bool IsHeadOfTwo(ZombiePart part) { return Has(ZombiePart::LeftWing | ZombiePart::RightWing, part); }

}  // namespace

// ---- From its start to its death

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
    const auto& burst = head.MyIndex == 0 ? FxHeadExplodeLeft : FxHeadExplodeRight;
    if (burst) burst->Play();
    if (Other(head).IsDead())  // both heads are missing; ZombieBase::Dead also calls the function Dead below
        return ZombieBase::Dead(ZombiePart::None, AnimSkill::None, AnimStrength::Normal);
    SetBool(DAnimParam::IsDropEquipment, true);  // leads to the state in which a head is missing
    SetChoice(DAnimParam::HeadType, head.MyIndex);
    MakeCurrent(Other(head));
}

void ZombieTwoHeads::CreateHead() {
    Sound(EffectID::HeadRegenerate);
    if (ParHeadSpawn) ParHeadSpawn->Play();
}

void ZombieTwoHeads::Dead(ZombiePart, AnimSkill skill, AnimStrength strength, Skill_Type skillType) {
    if (isDeadAlready) return;
    // The hits took only health of the heads. The battle counts the health that the body loses, and decides
    // by that when the next wave comes.
    SetCurTotalHP(0);
    DieByClip(ZombiePart::Head, skill, strength, skillType);
    boxCollider->SetEnabled(false);
    if (!HandleDead(ZombiePart::None)) Despawn(/*force=*/false);  // the body has burst, so it vanishes
}

// ---- Three animators: the body and both heads have the same parameters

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
    // HeadType tells which head bites. While a head is missing, it tells which head must grow back.
    if (!GetBool(DAnimParam::IsDropEquipment)) SetChoice(DAnimParam::HeadType, curHead->MyIndex);
    return {0.46f, 0};  // the bite lands when 46 % of the clip have passed, and there is no second one
}

// Despite its name, this decides whether the next head may bite now.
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

// ---- Damage. All of it goes to the current head, which is the one that was hit last.

void ZombieTwoHeads::MakeCurrent(Head& head) {
    curHeadBehitSkill = head;
    headPart = head.detector;
    headCollider = head.detector->fastCollider;
}

void ZombieTwoHeads::ChooseHead(ZombiePart part) {
    for (const auto& head : Heads)
        if (head->detector->part == part && head->IsLive()) MakeCurrent(*head);
}

// Despite its name, this is called for every kind of damage. A head that is growing back takes none.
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
    if (!IsHeadOfTwo(part)) return;
    cacheDamageType = damageType;
    SubTotalHP(damage);
}

// The body's own health stays as it is until both heads are dead. Nothing uses the result here.
bool ZombieTwoHeads::SubTotalHP(double damage) {
    HeadBehitSkill(damage, cacheDamageType, /*showsNumber=*/true);
    return true;
}

bool ZombieTwoHeads::BeHitWithoutAnim(const PlayerRef&, double dmg, float) {
    HeadBehitSkill(dmg, DamageType::Skill, /*showsNumber=*/false);
    return true;
}

// Shows nothing itself. It only chooses how the next damage number looks, which a head will show.
void ZombieTwoHeads::ShowDmgInfo(const SkillHit& hit) {
    if (hit.player && hit.player->IsRelatingToMain()) cacheDamageType = ShownTypeOf(hit);
}

// Every hit looks like a headshot, because it takes health from a head.
DamageType ZombieTwoHeads::GetCustomDmgType(DamageType input) {
    return input == DamageType::Critical ? DamageType::CritHeadshot : DamageType::Headshot;
}

void ZombieTwoHeads::HandleFireDamage(double dmg, const std::vector<ZombiePart>& parts) {
    ZombieSpecialNew::HandleFireDamage(dmg, parts);
    cacheDamageType = DamageType::Fire;
}

// Poison acts twice a second. It either takes a part of the health in each second, or a fixed amount each
// time.
void ZombieTwoHeads::BeToxic() {
    const double dmg = toxicDamageDependOnCurHP > 0
                           ? std::max(toxicDamageDependOnCurHP * CurTotalHP() / 2, 1.0)
                           : onToxicDamage;
    if (!isDeadAlready) HeadBehitSkill(dmg, DamageType::AmmoCorrosiveDebuff, /*showsNumber=*/true);
}

// ---- Where it is hit and aimed at

// The shot ends at the first head that it meets. `isHeadshot` keeps its old value. So killing this enemy also
// counts for the daily quest that asks for kills without headshots.
bool ZombieTwoHeads::CheckHeadShot(BulletLine& line) {
    const bool wasHeadshot = isHeadshot;
    const bool hitsHead = std::ranges::any_of(
        Heads, [&](const auto& head) { return CheckHeadShot(line, *head->detector->fastCollider); });
    isHeadshot = wasHeadshot;
    line.blockRaycast |= hitsHead;
    return hitsHead;
}

bool ZombieTwoHeads::IsCylindricalIntersect(Vec3 from, Vec3 to, float radius, Vec3& point) const {
    point = {};
    return std::ranges::any_of(Heads, [&](const auto& head) {
        return head->detector->fastCollider->IsCylindricalIntersect(from, to, radius, point);
    });
}

bool ZombieTwoHeads::CheckAimablePart(const ZombiePartDetectOnHit& part) { return IsHeadOfTwo(part.part); }

void ZombieTwoHeads::CheckAimablePart(std::vector<engine::Ref<FastCollider>>& colliders) {
    for (const auto& head : Heads)
        if (!head->IsDead()) colliders.push_back(head->detector->fastCollider);
}

void ZombieTwoHeads::ListDetectExplosion() {
    for (const auto& head : Heads) listDetectExplosion.emplace_back(head->detector->Object());
}

// Whether the gun Broken Thor can strike this enemy. Its rays must reach a head, and that head takes the
// damage.
bool ZombieTwoHeads::InRangeBrokenThor(Vec3 forward, Vec3 center, float range) {
    constexpr float kTolerance = 0.5f;  // metres; an enemy just behind `center` counts as being in front
    bool reachesHead = false;
    for (const auto& head : Heads) {
        if (Distance(head->detector->Position() + forward * kTolerance, center) >= range) continue;
        MakeCurrent(*head);
        reachesHead = true;
    }
    return reachesHead && Dot(Position() + forward * kTolerance - center, forward) >= 0;
}

// ---- Frozen, slowed down and stunned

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

// The given effect is ignored, because each head needs one of its own.
void ZombieTwoHeads::SpawnStunEffect(ObjectRef) {
    for (const auto& head : Heads) {
        if (!head->stunEffect) head->stunEffect = EffectPoolManager::instance()->SpawnEff("Effects/FX_Stun");
        if (!head->stunEffect) continue;
        headTop = head->HeadTop;  // SetupStunAnchor puts the effect there
        SetupStunAnchor(*head->stunEffect);
    }
}

void ZombieTwoHeads::DespawnStunEffect(const PlayerRef&) {
    for (const auto& head : Heads) {
        // The function of the base class gives back only the effect in `stune_eff`.
        stune_eff = std::exchange(head->stunEffect, nullptr);
        ZombieSpecialNew::DespawnStunEffect(nullptr);
    }
}

// ---- The states of the body's animator

// On the same state as OnAttack, which lets the bite land.
class OnTwoHeadsAttack : public ZombieStateBehaviour<ZombieTwoHeads> {
    DESCRIBED(engine::StateBehaviour)
    void Exit() override { zombie->OnAttackEnd(); }
};
DESCRIBE(OnTwoHeadsAttack)

// A head is missing. This state gives the player the time to shoot off the other head, too.
class OnTwoHeadsDropHead : public ZombieStateBehaviour<ZombieTwoHeads> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->SetBool(DAnimParam::IsLockBehit, true); }
    void Exit() override {
        zombie->SetBool(DAnimParam::IsLockBehit, true);  // still no flinching while the head grows back
        zombie->SetBool(DAnimParam::IsDropEquipment, false);
    }
};
DESCRIBE(OnTwoHeadsDropHead)

// The missing head grows back. OnHeadCreateHead, on the same state of the head's animator, does this.
class OnTwoHeadsCreateHead : public ZombieStateBehaviour<ZombieTwoHeads> {
    DESCRIBED(engine::StateBehaviour)
    void Exit() override { zombie->ClearBools({DAnimParam::IsLockBehit, DAnimParam::IsBehit}); }
};
DESCRIBE(OnTwoHeadsCreateHead)

// On the same state as OnTwoHeadsDropHead. The enemy stands still.
class OnTwoHeadsLock : public ZombieStateBehaviour<ZombieTwoHeads> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->SetAgentIsStopped(true); }
};
DESCRIBE(OnTwoHeadsLock)

// Takes the heads' animators to the state of the same name.
class OnTwoHeadsSync : public ZombieStateBehaviour<ZombieTwoHeads> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->Sync(State().name, State().progress); }
};
DESCRIBE(OnTwoHeadsSync)

}  // namespace Orvale
