#include <bit>

#include "battle/camera_slow_motion.h"
#include "battle/gameplay.h"
#include "core/is_one_of.h"
#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "services/auto_detect_country.h"
#include "terms/skill_type.h"
#include "zombies/body/bloody_bullet_hole.h"
#include "zombies/body/part_groups.h"
#include "zombies/d_anim_param.h"
#include "zombies/gear/zombie_equipment_new.h"
#include "zombies/zombie_effect.h"
#include "zombies/zombie_normal_new.h"
#include "zombies/zombie_tally.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using engine::Vec3;

namespace {

BehitSkillType ReactionTo(Skill_Type type) {
    using enum Skill_Type;
    if (IsOneOf(type, {FireEnvir, OnFire1, OnFire2, OnFire3})) return BehitSkillType::Fire;
    return IsOneOf(type, {Lightning, Zeus, ZeusChain, CrystalElectric}) ? BehitSkillType::Lightning
                                                                        : BehitSkillType::Normal;
}

Skill_Type SkillTypeOf(AnimSkill skill, Skill_Type electric) {
    switch (skill) {
        using enum AnimSkill;
        case Fire:
            return Skill_Type::Fire;
        case Ice:
            return Skill_Type::Ice;
        case Lightning:
            return Skill_Type::Lightning;
        case FireMiniGrenade:
            return Skill_Type::FireMiniGrenade;
        case FireSpecal:
            return Skill_Type::FireSpecal;
        case OnFire1:
            return Skill_Type::OnFire1;
        case OnFire2:
            return Skill_Type::OnFire2;
        case OnFire3:
            return Skill_Type::OnFire3;
        case Toxic:
            return Skill_Type::Toxic;
        case WildLotusExplode:
            return Skill_Type::WildLotusExplode;
        case Electric:
            return electric;
        default:
            return Skill_Type::None;
    }
}

// While a flinch plays, its parameter stays as it is: another one would make him leap into another pose.
bool Plays(const engine::Animator& animator, engine::NameHash state) {
    return animator.State().name == state || animator.NextState().name == state;
}

}  // namespace

// ---- Flinching

void ZombieNormalNew::LockFlinches() {
    SetBool(DAnimParam::IsLockBehit, true);
    SetBool(DAnimParam::IsLockBehitSkill, true);
}

void ZombieNormalNew::CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) {
    const std::vector<ZombiePart> parts = std::exchange(beHitPart, {});
    if (IsHitByBrokenThor()) SetAnimBehitSkill(Skill_Type::Lightning, true);
    for (const ZombiePart hit : parts) {
        if (bodyState == BodyState::Full && Has(PartGroups::Legs, hit) && isExplode(hit)) {
            bodyState = BodyState::LostLeg;
            SetBool(DAnimParam::LostLeg, true);
            interval = 0;
        }
        if (Has(PartGroups::LeftArm, hit)) ForcedBehitItemLeftKnife();
        if (Has(PartGroups::RightArm, hit)) ForcedBehitItemRightKnife();
        if (isExplode(hit)) Explode(hit);
    }
    if (parts.empty() || GetBool(DAnimParam::IsLockBehit) || GetBool(DAnimParam::IsLockBehitSkill) ||
        GetBool(DAnimParam::IsBehit))
        return;
    // The reactions are numbered like the bits of the parts.
    const int bit = std::countr_zero(static_cast<unsigned>(parts.back()));
    if (bit <= engine::Index(BehitType::RightLegBelow) && !Plays(*animator, "Hit"))
        behitType = BehitType{bit};
    SetChoice(DAnimParam::BehitType, behitType);
    if (!IsShieldedFromFlinch()) SetBool(DAnimParam::IsBehit, true);
}

bool ZombieNormalNew::IsShieldedFromFlinch() {
    return zombieEquipmentNew && zombieEquipmentNew->GetRunningInactiveHit() && !IsTargetReached(false);
}

void ZombieNormalNew::SetAnimBehitSkill(Skill_Type skillType, bool fromGun) {
    if (GetBool(DAnimParam::IsLockBehitSkill) || GetBool(DAnimParam::IsBehitSkill)) return;
    behitSkillType = ReactionTo(skillType);
    if (behitSkillType == BehitSkillType::Fire && !Plays(*animator, "Hit"))
        SetChoice(DAnimParam::BehitType, engine::Random::Range(0, 3));
    if (!Plays(*animator, "HitSkill")) SetChoice(DAnimParam::BehitSkillType, behitSkillType);
    if (!fromGun || !IsShieldedFromFlinch()) SetBool(DAnimParam::IsBehitSkill, true);
}

void ZombieNormalNew::PlayAnimBehit(ZombiePart, AnimSkill beHitSkill) {
    SetAnimBehitSkill(SkillTypeOf(beHitSkill, Skill_Type::Lightning), true);
}

void ZombieNormalNew::PlayAnimBehitNoneCutStateBehit(ZombiePart, AnimSkill beHitSkill) {
    SetAnimBehitSkill(SkillTypeOf(beHitSkill, Skill_Type::CrystalElectric), false);
}

void ZombieNormalNew::ApplySpecialEffect(const SkillHit& hit) {
    SetAnimBehitSkill(hit.skillType, hit.gunDmg);
    ZombieBase::ApplySpecialEffect(hit);
}

void ZombieNormalNew::BulletHitZombie(const PartHit& hit) {
    ZombieBase::BulletHitZombie(hit);
    CheckBloodyBulletHole(hit.player, hit.zombiePartDetectOnHit, hit.pointHit);
}

void ZombieNormalNew::CheckBloodyBulletHole(const PlayerRef& player, ZombiePartDetectOnHit* detector,
                                            Vec3 hitPoint) {
    if (const auto holes = Get<BloodyBulletHole>()) holes->Create(player, detector, hitPoint);
}

// ---- Being held and pushed

void ZombieNormalNew::FreezeZombie(const std::string& reason, const ObjectRef& stunEffect) {
    ZombieBase::FreezeZombie(reason, stunEffect);
    if (!beingFrozen) return;
    animator->SetSpeed(0);
    InterruptWalk();
}

void ZombieNormalNew::UnfreezeZombie(const std::string& reason) {
    if (!beingFrozen) return;
    ZombieBase::UnfreezeZombie(reason);
    if (!beingFrozen) UnfreezeResetPath();
}

void ZombieNormalNew::UnfreezeResetPath() {
    animator->SetSpeed(animSpeed);
    ContinueWalk();
}

void ZombieNormalNew::LockZombie(bool useStun, const ObjectRef& stunEffect) {
    ZombieBase::LockZombie(useStun, stunEffect);
    SetBool(DAnimParam::IsLock, beLocked);
}

void ZombieNormalNew::UnlockZombie() {
    ZombieBase::UnlockZombie();
    SetBool(DAnimParam::IsLock, beLocked);
}

void ZombieNormalNew::PushBack(Vec3 dir, float force) {
    ZombieBase::PushBack(dir, force);
    if (!isPushBack) return;
    InterruptWalk();
    NewAgent->SetStoppingDistance(0);
    const engine::NavigationFilter anyGround{NewAgent->Type(), {}};
    const auto point = engine::Navigation::Nearest(Position() + dir.Normalized() * force, 3, anyGround);
    if (!point || force <= std::abs(point->y - Position().y)) return;
    // Not over a fence: from behind it another way leads to its goal.
    const engine::NavigationPath wayBack = engine::Navigation::Path(*point, GetDestination(), anyGround);
    if (wayBack.IsComplete() &&
        std::abs(std::ssize(wayBack.corners) - std::ssize(NewAgent->Path().corners)) <= 2)
        engine::Tween::Move(Object(), *point, 0.5f);
}

void ZombieNormalNew::StopPushBack() {
    ZombieBase::StopPushBack();
    rigidbody->SetKinematic(true);
    boxCollider->SetTrigger(true);
    NewAgent->SetStoppingDistance(0);
    ContinueWalk();
}

void ZombieNormalNew::ThrowUp(float force) {
    if (CCImmune() || isPushBack || IsRaidbossBossWalk() || isThrowUp || IsZombieActivatedParasite() ||
        isAffectZeroGravity || !CanThrowUp())
        return;
    ZombieBase::ThrowUp(force);
    if (_isAppear) RestoreBoxCollierCenter();
    boxCollider->SetTrigger(false);
    InterruptWalk();
    SetAgentEnable(false);
    rigidbody->SetKinematic(false);
    rigidbody->SetGravity(true);
    rigidbody->ApplyForce(Vec3::Up() * 7, engine::ForceMode::VelocityChange);
}

void ZombieNormalNew::StopThrowUp() {
    const bool walksAgain = NewAgent->IsEnabled();  // his walk has begun anew in the air
    if (!hasFallen) SetAgentEnable(cacheAgentEnable || walksAgain);
    ZombieBase::StopThrowUp();
    boxCollider->SetTrigger(true);
    rigidbody->SetKinematic(true);
    rigidbody->SetGravity(false);
    SetAgentIsStopped(!wasWalking && !walksAgain);
}

// ---- Losing limbs

void ZombieNormalNew::Explode(ZombiePart part) {
    if (CameraSlowMotion::IsRunning()) return;
    ShowBloodOnScreen();
    const std::optional<Limb> limb = LimbOf(part);
    if ((!limb && part != ZombiePart::Head) || IsLostPart(limb ? limb->lower : part)) return;
    CheckAddLostPart(PartGroups::Of(part));
    CallOnMissPartChange();
    ZombieTally::LimbLost(LastShotPlayer, part);
    if (!limb) Gameplay::instance()->RemoveParasiticTarget(*this);
    const PartRef detector = GetCachePart(limb ? limb->upper : part);
    if (!detector) return;
    HidePart(*detector);
    ForceDropItemAndPlayEffect(detector.Get());
    if (limb && LastShotPlayer)
        ZombieEffect::instance()->PlayEffectPartExplodeBlood(LastShotPlayer, detector->Position(), {}, {});
}

void ZombieNormalNew::HidePart(ZombiePartDetectOnHit& detector) {
    detector.DisableDetect();
    if (!AutoDetectCountry::IsKR()) detector.Object().SetActive(false);
}

void ZombieNormalNew::ForcedLostLegs() {
    for (const PartRef& detector : listParts)
        if (Has(ZombiePart::LeftLegUpper | ZombiePart::RightLegUpper, detector->part)) HidePart(*detector);
}

void ZombieNormalNew::ForcedLostBody() {
    PartRef last;  // the skeleton goes up from the hip, so it is the highest
    for (const PartRef& detector : listParts)
        if (detector->part == ZombiePart::BodyBelow) last = detector;
    if (last) HidePart(*last);
}

void ZombieNormalNew::LostLegDone() {
    ForcedDropItem();
    ClearBools({DAnimParam::LostLeg, DAnimParam::IsBehit, DAnimParam::FirstAttack});
    originalSpeed = 1;
    moveSpeed = beingRoot ? 0 : 1;
    SetApplyRootMotion(false);
    moveType = curLArmHP <= 0 ? MoveType::Type3 : curRArmHP <= 0 ? MoveType::Type2 : MoveType::Type1;
    SetChoice(DAnimParam::MoveType, moveType);
    SetFloat(DAnimParam::AnimMoveMultiplier, 1);
    NewAgent->SetBaseOffset(0);
    SetBoxCollierLostLeg();
    Gameplay::instance()->RemoveParasiticTarget(*this);
}

// ---- Parasites

bool ZombieNormalNew::CanParasitic() {
    return traits->hostsParasites && bodyState == BodyState::Full &&
           (!zombieEquipmentNew || zombieEquipmentNew->CanParasitic());
}

void ZombieNormalNew::StartParasitic() { SetBool(DAnimParam::Parasitic, true); }

void ZombieNormalNew::UpdateParasitic() { LockFlinches(); }

}  // namespace Orvale
