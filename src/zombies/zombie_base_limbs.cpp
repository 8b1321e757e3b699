#include "battle/camera_slow_motion.h"
#include "battle/gameplay.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/guns/config_weapon_extent.h"
#include "core/is_one_of.h"
#include "effects/effect_pool_manager.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/physics/physics.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/camera.h"
#include "game/helpers/d_define.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "zombies/body/dismemberment.h"
#include "zombies/body/part_groups.h"
#include "zombies/body/zombie_model_data.h"
#include "zombies/gear/zombie_equipment.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_effect.h"
#include "zombies/zombie_tally.h"

namespace Orvale {

using engine::Random, engine::Vec3;

namespace {

// True when this empties the pool.
bool WearsOut(double& pool, double damage) { return pool > 0 && (pool -= damage) <= 0; }

bool IsHitNearTop(const FastCollider& collider, Vec3 point) {
    const FastColliderNode& bone = collider.colliderNodes.front();
    return Distance(point, bone.GetWorldFirstPt()) < Distance(point, bone.GetWorldLastPt());
}

ZombieBase::PartRef AimedPart(const ZombieBase& zombie, const PlayerController& player) {
    const engine::SceneObject& eye = player.mainCamera->Object();
    return zombie.GetPartNearHitPointByAngle(eye.Position(), eye.Position() + eye.Forward());
}

}  // namespace

// ---- What can go

ZombieBase::Cut ZombieBase::CutOf(const PlayerRef& player) {
    return player && player->gun->gunExtentConfig ? Cut{player->gun->gunExtentConfig->dismembermentType}
                                                  : Cut::Nothing;
}

bool ZombieBase::CanUseDismember() const {
    return !dismemberments.empty() && Gameplay::IsApplyLogicDismemberPart();
}
bool ZombieBase::CanZombieBeCutOff() const { return zombieConfig->canBeCutOff; }

bool ZombieBase::CanBeDismembered() const {
    return CanUseDismember() && (zombieConfig->canBeCutOff || zombieConfig->canBeCutOffAfterDead);
}

bool ZombieBase::PartCanDismember(ZombiePart part) {
    const PartRef detector = GetCachePart(part);
    return detector && std::ranges::any_of(dismemberments, [&](const auto& each) {
               return each->IsActive() && each->CanCut(*detector);
           });
}

void ZombieBase::CallOnMissPartChange() {
    OnMissPartChange();
    if (CanAttackByStick() && (curRArmHP <= 0 || isCrawl())) zombieEquipment->DropStick();
}

void ZombieBase::DismemberPart(ZombiePart part) {
    CallOnMissPartChange();
    const PartRef detector = GetCachePart(part);
    for (const auto& each : dismemberments)
        if (detector && each->IsActive()) each->DismemberPart(*detector);
}

void ZombieBase::ExplodePartGroup(ZombiePartDetectOnHit& handler, Vec3 hitPoint) {
    if (!CanBeDismembered() || !PartCanDismember(handler.part)) return;
    if (!Has(PartGroups::Body, handler.part)) CheckAddLostPart(PartGroups::Of(handler.part));
    CallOnMissPartChange();
    for (const auto& each : dismemberments)
        if (each->IsActive()) each->ExplodePart(handler, hitPoint);
}

// ---- By bullets

// There is no kill-cam yet that would hold the cut back until it has reached the part.
void ZombieBase::CutAfterKillCam(const PartHit& hit, bool /*mayShow*/) {
    PartTakeDamage(hit.player, hit.damageType, hit.beHitPart, hit.damage, hit.pointHit, false);
}

void ZombieBase::PartTakeDamage(const PlayerRef& player, DamageType damageType, ZombiePart part, double dmg,
                                Vec3 hitPoint, bool useCutWhenDropBody) {
    using enum DamageType;
    const bool isBody = Has(PartGroups::Body, part);
    if (!CanBeDismembered() || !IsOneOf(damageType, {Normal, Critical, Headshot, CritHeadshot}) ||
        !IsOneOf(CutOf(player), {Cut::CutAndExplode, isBody ? Cut::Explode : Cut::Cut}) ||
        !PartCanDismember(part))
        return;
    if (part == ZombiePart::Head) return CutHead(dmg);
    if (isBody) return CutBody(player, part, hitPoint, useCutWhenDropBody);

    const std::optional<Limb> limb = LimbOf(part);
    if (!limb) return;
    const PartRef detector = GetCachePart(part);
    const bool isArm = Has(PartGroups::Arms, part);
    if (!(isArm ? CutArm(part, *limb, dmg)
                : CutLeg(part, *limb, dmg, IsHitNearTop(*detector->fastCollider, hitPoint))))
        return;
    if (!isArm || IsLostPart(limb->upper)) {
        SoundManager::instance()->ZombieExplosivePart(part);
        ZombieTally::LimbLost(player, part);
    }
    ForceDropItemAndPlayEffect(detector.Get());
}

bool ZombieBase::CutArm(ZombiePart part, const Limb& arm, double dmg) {
    const bool isElbowThrough = WearsOut(arm.midHp, dmg);
    WearsOut(arm.belowHp, dmg);
    if (part == arm.lower) {
        if (arm.belowHp > 0 && !isDead()) return false;
    } else if (arm.hp <= 0 || isDead()) {
        CheckAddLostPart(arm.upper | arm.lower);
    } else if (isElbowThrough) {
        CheckAddLostPart(arm.lower);
    } else {
        return false;
    }
    DismemberPart(part);
    return true;
}

bool ZombieBase::CutLeg(ZombiePart part, const Limb& leg, double dmg, bool nearTop) {
    const bool isShinThrough = leg.belowHp > 0 && (WearsOut(leg.belowHp, dmg) || isDead());
    const bool isThighThrough = leg.midHp > 0 && (WearsOut(leg.midHp, dmg) || isDead());
    if (!(part == leg.lower ? isShinThrough : isThighThrough)) return false;
    CheckAddLostPart(part == leg.upper && nearTop ? leg.upper | leg.lower : leg.lower);
    DismemberPart(part);
    return true;
}

void ZombieBase::CutHead(double dmg) {
    const bool isUpperThrough = WearsOut(curHeadUpperHP, dmg), isLowerThrough = WearsOut(curHeadBelowHP, dmg);
    if (isDead()) CheckAddLostPart(ZombiePart::Head);
    if (isDead() || isUpperThrough || isLowerThrough) DismemberPart(ZombiePart::Head);
}

void ZombieBase::CutBody(const PlayerRef& player, ZombiePart part, Vec3 hitPoint, bool inTwo) {
    if (!isDead()) return;
    CheckAddLostPart(inTwo ? PartGroups::Legs : PartGroups::Arms | PartGroups::Body | ZombiePart::Head);
    DismemberPart(part);
    if (inTwo) {
        _cutBodyAndLeg = true;
    } else {
        ZombieEffect::instance()->PlayEffectPartExplodeBlood(player, hitPoint, {}, {});
        _delayRagdoll = 0.2f;
    }
    SoundManager::instance()->ZombieExplosivePart(part);
    ZombieEffect::instance()->PlayEffectZombiePartDead(GetCachePart(part)->Position(), player);
}

// ---- By the killing hit

void ZombieBase::CheckExplodeBody(const PlayerRef& player, bool, DamageType damageType, Vec3 pointHit,
                                  bool useCutWhenDropBody) {
    if (!CanBeDismembered() || !player) return;
    if (useCutWhenDropBody) {
        if (const PartRef waist = GetCachePart(ZombiePart::BodyBelow); waist && !IsLostPart(PartGroups::Legs))
            PartTakeDamage(player, damageType, waist->part, damage, waist->Position(), true);
        return;
    }
    const Cut cut = CutOf(player);
    if (!IsOneOf(damageType, {DamageType::Normal, DamageType::Critical, DamageType::CritHeadshot}) ||
        !IsOneOf(cut, {Cut::CutAndExplode, Cut::Explode}))
        return;
    const PartRef part = cut == Cut::CutAndExplode || player->gun->IsBlasterGun()
                             ? AimedPart(*this, *player)
                             : GetPartNearHitPoint(pointHit, 0.4f, true);
    if (!part) return;
    if (Has(PartGroups::Body, part->part))
        PartTakeDamage(player, damageType, part->part, damage, pointHit, false);
    else if (cut == Cut::Explode)
        ExplodePartGroup(*part, pointHit);
}

// Fire takes one of the pieces that are left.
void ZombieBase::PartTakeDamageByFire(double dmg) {
    if (!CanUseDismember() || !CanZombieBeCutOff()) return;
    std::vector<ZombiePart> intact;
    for (const Limb& limb : Limbs()) {
        if (Has(PartGroups::Arms, limb.lower) && limb.belowHp > 0) intact.push_back(limb.lower);
        if (limb.midHp > 0) intact.push_back(limb.upper);
    }
    if (intact.empty()) return;
    engine::RandomSource chance(static_cast<std::uint64_t>(uuid));
    const ZombiePart part =
        intact[static_cast<std::size_t>(chance.Range(0, static_cast<int>(intact.size())))];
    _beHitPart.push_back(part);

    const Limb limb = *LimbOf(part);
    const bool isCut = Has(PartGroups::Arms, part) ? CutArm(part, limb, dmg) : CutLeg(part, limb, dmg, true);
    limb.SetHp(limb.hp - dmg);
    if (isCut) ForceDropItemAndPlayEffect(GetCachePart(part).Get());
}

void ZombieBase::ExplodeAllPartAfterDead() {
    if (!Gameplay::IsApplyLogicDismemberPart()) return;
    using enum ZombiePart;
    for (const ZombiePart part :
         {LeftArmBelow, LeftArmUpper, RightArmBelow, RightArmUpper, Head, BodyUpper, BodyBelow})
        if (PartCanDismember(part)) CheckAddLostPart(part);
    DismemberPart(BodyBelow);
}

void ZombieBase::ExploseAfterDead(float damAsPercent, float radius) {
    constexpr int kThrown = 3;
    if (const auto blast = EffectPoolManager::instance()->SpawnEff("Effects/Ef_ZombieBoomExplosion_orange"))
        blast->SetPosition(Position());
    SoundManager::instance()->ZombieExplosivePart(partDead);
    int count = 0;
    for (const auto& other : ZombiePoolManager::Instance()->GetZombieInRange(Position(), radius))
        other->BeHitSkill({.player = LastShotPlayer,
                           .skill = AnimSkill::Fire,
                           .damage = damAsPercent / 100 * other->totalHP,
                           .pointHit = Position(),
                           .dir = other->Position() - Position(),
                           .skillType = Skill_Type::FireEnvir,
                           .isRagdoll = count++ < kThrown});
    Despawn(false);
}

// ---- By bolts and blasts, while it lives

void ZombieBase::CutBySkill(const SkillHit& hit) {
    const PartRef aimed = AimedPart(*this, *hit.player);
    const PartRef target =
        hit.player->gun->IsBlasterGun() ? aimed : GetPartNearHitPoint(hit.pointHit, 1, false);
    if (const auto limb = target && CanZombieBeCutOff() ? LimbOf(target->part) : std::nullopt) {
        limb->SetHp(limb->hp - hit.damage);
        if (limb->hp <= 0) {
            limb->midHp = limb->belowHp = 0;
            CheckAddLostPart(limb->upper | limb->lower);
            CallOnMissPartChange();
            ExplodePartGroup(*target, hit.pointHit);
            _beHitPart.push_back(target->part);
            ForceDropItemAndPlayEffect(target.Get());
        }
    }
    if (!aimed || !Has(PartGroups::Body, aimed->part) || curBodySubHP <= 0) return;
    curBodySubHP -= hit.damage;
    const engine::SceneObject& eye = hit.player->mainCamera->Object();
    DecalProjector(hit.player, aimed->part,
                   eye.Position() + eye.Forward() * Distance(eye.Position(), hit.pointHit));
}

// ---- Where bodies are not cut apart: other models, and loose pieces

void ZombieBase::CutBySaw(const PlayerRef& player, ZombiePart part) {
    using enum ZombiePart;
    const bool isHigh = Has(Head | BodyUpper | LeftArmUpper | RightArmUpper, part);
    isHigh ? ForcedLostBody() : ForcedLostLegs();
    if (std::ranges::count(DDefine::CutAbleZombie, ZOMBIE_TYPE()) == 0 || hasDeactivateParasite() || !player)
        return;
    ZombieModelData::instance()->ActivateModel(ZOMBIE_TYPE(),
                                               isHigh ? ModelStatus::Uppper_Body : ModelStatus::Legs, *this);
    Saw_DropPart(player, isHigh ? BodyUpper : BodyBelow, Position() - player->Position());
}

void ZombieBase::DropPart(const PlayerRef& player, ZombiePart part, Vec3 dir) {
    if (!CanZombieBeCutOff()) return;
    ThrowPieces(player, Has(PartGroups::Body, part) ? ~LostGroups() : part, dir);
}

ZombiePart ZombieBase::LostGroups() {
    ZombiePart lost = misspart;
    for (const Limb& limb : Limbs())
        if (IsLostPart(limb.upper | limb.lower)) lost |= limb.upper | limb.lower;
    return lost;
}

void ZombieBase::Saw_DropPart(const PlayerRef& player, ZombiePart part, Vec3 dir) {
    if (!IsOneOf(ZOMBIE_TYPE(), {ZombieModel::Homeless, ZombieModel::Machinist, ZombieModel::Police})) return;
    if (part == ZombiePart::BodyBelow) ThrowPieces(player, PartGroups::Legs, dir);
    if (part == ZombiePart::BodyUpper) ThrowPieces(player, PartGroups::Arms | ZombiePart::Head, dir);
}

void ZombieBase::ThrowPieces(const PlayerRef& player, ZombiePart parts, Vec3 dir) {
    constexpr std::pair<ZombiePart, Zombie5Part> kPieces[] = {{PartGroups::LeftArm, Zombie5Part::HandL},
                                                              {PartGroups::RightArm, Zombie5Part::HandR},
                                                              {ZombiePart::Head, Zombie5Part::Head},
                                                              {PartGroups::LeftLeg, Zombie5Part::LegL},
                                                              {PartGroups::RightLeg, Zombie5Part::LegR}};
    for (const auto& [group, piece] : kPieces) {
        const ObjectRef loose = Has(parts, group)
                                    ? ZombiePartModelData::instance()->LoadModel(ZOMBIE_TYPE(), piece, *this)
                                    : nullptr;
        if (!loose) continue;
        const float speed = 10 * std::log10(player->gun->gunConfig->dameTaken /
                                            Distance(player->Position(), Position()) * 100);
        loose->Add<engine::RigidBody>()->SetVelocity(dir.Normalized() * speed);
    }
}

// ---- Whether a kill could be shown through the body

bool ZombieBase::CanUseXray(const PlayerRef& player, ZombiePart part) const {
    if (curLLegBelowHP <= 0 || curRLegBelowHP <= 0 || !player || !player->gun->gunExtentConfig) return false;
    const auto allowed = zombieConfig->canTriggerXrayPartDic.find(part);
    return allowed != zombieConfig->canTriggerXrayPartDic.end() && allowed->second &&
           player->gun->gunExtentConfig->canUseXray > 0;
}

// It faces the player, nobody stands between them, and the camera has room to go round.
bool ZombieBase::CanTriggerLastShot(const PlayerRef& player, ZombiePartDetectOnHit* handler) {
    if (!handler || Angle(Object().Forward(), GetHorizontalDir(player->Position())) > 30) return false;
    const Vec3 part = handler->Position(), way = player->mainCamera->Position() - part;
    for (const auto& hit : engine::Physics::RaycastAll(
             part, way, way.Length(), GlobalLayersMask::ZombieMask | GlobalLayersMask::EquipmentMask))
        if (hit.collider != colliderZb) return false;
    for (float angle = 0; angle < 360; angle += 30)
        if (IsBlocked(part, part + engine::Rotation::Euler(0, angle, 0).Right(),
                      GlobalLayersMask::GroundNavMeshMask))
            return false;
    return true;
}

}  // namespace Orvale
