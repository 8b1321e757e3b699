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

// How the enemy moves when a skill hits him: he dances in flames, shakes under lightning, or just flinches.
BehitSkillType ReactionTo(Skill_Type type) {
    using enum Skill_Type;
    if (IsOneOf(type, {FireEnvir, OnFire1, OnFire2, OnFire3})) return BehitSkillType::Fire;
    if (IsOneOf(type, {Lightning, Zeus, ZeusChain, CrystalElectric})) return BehitSkillType::Lightning;
    return BehitSkillType::Normal;
}

// The two enumerations name the same skills. `electric` is the result for AnimSkill::Electric, which has two
// counterparts.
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

// Whether the animator is in this state or on its way to it. While a flinch plays, the parameter that has
// chosen it must not change, or the enemy would jump from one pose to another.
bool Plays(const engine::Animator& animator, engine::NameHash state) {
    return animator.State().name == state || animator.NextState().name == state;
}

}  // namespace

// ---- Flinching. IsBehit starts a flinch from a bullet and IsBehitSkill one from a skill. The two parameters
// with "Lock" keep further flinches off while one plays.

void ZombieNormalNew::LockFlinches() {
    SetBool(DAnimParam::IsLockBehit, true);
    SetBool(DAnimParam::IsLockBehitSkill, true);
}

// Reacts once a frame to the parts that were hit: the enemy loses parts that are used up, and flinches from
// the last hit. Despite the name, the newer enemies have no state manager.
void ZombieNormalNew::CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) {
    const std::vector<ZombiePart> parts = std::exchange(beHitPart, {});
    // The gun Broken Thor strikes with lightning.
    if (IsHitByBrokenThor()) SetAnimBehitSkill(Skill_Type::Lightning, /*fromGun=*/true);
    for (const ZombiePart hit : parts) {
        if (bodyState == BodyState::Full && Has(PartGroups::Legs, hit) && isExplode(hit)) {
            bodyState = BodyState::LostLeg;
            SetBool(DAnimParam::LostLeg, true);
            interval = 0;  // the enemy turns at once to where he crawls
        }
        if (Has(PartGroups::LeftArm, hit)) ForcedBehitItemLeftKnife();
        if (Has(PartGroups::RightArm, hit)) ForcedBehitItemRightKnife();
        if (isExplode(hit)) Explode(hit);
    }
    const bool isFlinching = GetBool(DAnimParam::IsLockBehit) || GetBool(DAnimParam::IsLockBehitSkill) ||
                             GetBool(DAnimParam::IsBehit);
    if (parts.empty() || isFlinching) return;
    // Each ZombiePart is one bit. The number of this bit is the number of the flinch (BehitType).
    const int bit = std::countr_zero(static_cast<unsigned>(parts.back()));
    if (bit <= engine::Index(BehitType::RightLegBelow) && !Plays(*animator, "Hit"))
        behitType = BehitType{bit};
    SetChoice(DAnimParam::BehitType, behitType);
    if (!IsShieldedFromFlinch()) SetBool(DAnimParam::IsBehit, true);
}

// An enemy on skates doesn't flinch before he has reached his target. (The column RunningInactiveHit of
// ConfigEquipmentNew says which gear has this effect.)
bool ZombieNormalNew::IsShieldedFromFlinch() {
    return zombieEquipmentNew && zombieEquipmentNew->GetRunningInactiveHit() &&
           !IsTargetReached(/*raycast=*/false);
}

// `fromGun` marks skills that a gun has started. Only from these can gear protect the enemy.
void ZombieNormalNew::SetAnimBehitSkill(Skill_Type skillType, bool fromGun) {
    if (GetBool(DAnimParam::IsLockBehitSkill) || GetBool(DAnimParam::IsBehitSkill)) return;
    behitSkillType = ReactionTo(skillType);
    if (behitSkillType == BehitSkillType::Fire && !Plays(*animator, "Hit"))
        SetChoice(DAnimParam::BehitType, engine::Random::Range(0, 3));  // three ways to dance in flames
    if (!Plays(*animator, "HitSkill")) SetChoice(DAnimParam::BehitSkillType, behitSkillType);
    if (!fromGun || !IsShieldedFromFlinch()) SetBool(DAnimParam::IsBehitSkill, true);
}

void ZombieNormalNew::PlayAnimBehit(ZombiePart, AnimSkill beHitSkill) {
    SetAnimBehitSkill(SkillTypeOf(beHitSkill, Skill_Type::Lightning), /*fromGun=*/true);
}

// On the older enemies, this doesn't interrupt a flinch that already plays. Here it differs from
// PlayAnimBehit only in that gear doesn't protect the enemy.
void ZombieNormalNew::PlayAnimBehitNoneCutStateBehit(ZombiePart, AnimSkill beHitSkill) {
    SetAnimBehitSkill(SkillTypeOf(beHitSkill, Skill_Type::CrystalElectric), /*fromGun=*/false);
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
    // `force` is the way in metres. The enemy isn't moved if the ground there is that much higher or lower.
    constexpr float kSearched = 3, kPushTime = 0.5f;  // metres around the point, and seconds
    const engine::NavigationFilter anyGround{NewAgent->Type(), {}};
    const auto point =
        engine::Navigation::Nearest(Position() + dir.Normalized() * force, kSearched, anyGround);
    if (!point || force <= std::abs(point->y - Position().y)) return;
    // He must not be pushed over a fence. From behind a fence, a quite different path would lead to his goal,
    // with more or fewer corners than his current path.
    constexpr int kFewCorners = 2;
    const engine::NavigationPath newPath = engine::Navigation::Path(*point, GetDestination(), anyGround);
    const auto difference = std::ssize(newPath.corners) - std::ssize(NewAgent->Path().corners);
    if (newPath.IsComplete() && std::abs(difference) <= kFewCorners)
        engine::Tween::Move(Object(), *point, kPushTime);
}

void ZombieNormalNew::StopPushBack() {
    ZombieBase::StopPushBack();
    rigidbody->SetKinematic(true);
    boxCollider->SetTrigger(true);
    NewAgent->SetStoppingDistance(0);
    ContinueWalk();
}

// Throws the enemy into the air. Physics moves him until StopThrowUp, so his agent is off for that time.
// `force` is ignored: all enemies fly equally high.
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
    constexpr float kSpeed = 7;  // metres a second
    rigidbody->ApplyForce(Vec3::Up() * kSpeed, engine::ForceMode::VelocityChange);
}

void ZombieNormalNew::StopThrowUp() {
    // The animator may have entered the state of walking while he was in the air.
    const bool walksAgain = NewAgent->IsEnabled();
    if (!hasFallen) SetAgentEnable(cacheAgentEnable || walksAgain);
    ZombieBase::StopThrowUp();
    boxCollider->SetTrigger(true);
    rigidbody->SetKinematic(true);
    rigidbody->SetGravity(false);
    SetAgentIsStopped(!wasWalking && !walksAgain);
}

// ---- Losing limbs

// Removes the head, or an arm or leg from its top. Parts of the trunk can't be lost here. This does
// nothing during a kill-cam, which cuts the part itself when the camera has reached it.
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
        ZombieEffect::instance()->PlayEffectPartExplodeBlood(LastShotPlayer, detector->Position(),
                                                             /*facing=*/{}, /*scale=*/{});
}

// In South Korea lost parts stay visible, but can't be hit any more.
void ZombieNormalNew::HidePart(ZombiePartDetectOnHit& detector) {
    detector.DisableDetect();
    if (!AutoDetectCountry::IsKR()) detector.Object().SetActive(false);
}

void ZombieNormalNew::ForcedLostLegs() {
    for (const PartRef& detector : listParts)
        if (Has(ZombiePart::LeftLegUpper | ZombiePart::RightLegUpper, detector->part)) HidePart(*detector);
}

void ZombieNormalNew::ForcedLostBody() {
    // Several bones can belong to the lower body. The list begins at the hip, so the last one is the highest.
    PartRef highest;
    for (const PartRef& detector : listParts)
        if (detector->part == ZombiePart::BodyBelow) highest = detector;
    if (highest) HidePart(*highest);
}

// The enemy has fallen after the loss of a leg, and now crawls.
void ZombieNormalNew::LostLegDone() {
    constexpr float kCrawlingSpeed = 1;  // metres a second
    ForcedDropItem();  // despite the name, only lets the enemy go on without the gear that he has dropped
    ClearBools({DAnimParam::LostLeg, DAnimParam::IsBehit, DAnimParam::FirstAttack});
    originalSpeed = kCrawlingSpeed;
    moveSpeed = beingRoot ? 0 : kCrawlingSpeed;
    SetApplyRootMotion(false);
    // Clips for crawling without the left arm, without the right arm, and with both.
    moveType = curLArmHP <= 0 ? MoveType::Type3 : curRArmHP <= 0 ? MoveType::Type2 : MoveType::Type1;
    SetChoice(DAnimParam::MoveType, moveType);
    SetFloat(DAnimParam::AnimMoveMultiplier, 1);
    NewAgent->SetBaseOffset(0);
    SetBoxCollierLostLeg();
    Gameplay::instance()->RemoveParasiticTarget(*this);  // a parasite needs a whole body
}

// ---- Parasites: small enemies who jump onto the head of another enemy and control him

bool ZombieNormalNew::CanParasitic() {
    return traits->hostsParasites && bodyState == BodyState::Full &&
           (!zombieEquipmentNew || zombieEquipmentNew->CanParasitic());
}

void ZombieNormalNew::StartParasitic() { SetBool(DAnimParam::Parasitic, true); }

// While a parasite controls the enemy, he doesn't flinch.
void ZombieNormalNew::UpdateParasitic() { LockFlinches(); }

}  // namespace Orvale
