#include "battle/camera_slow_motion.h"
#include "battle/gameplay.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/guns/config_weapon_extent.h"
#include "core/is_one_of.h"
#include "effects/effect_pool_manager.h"
#include "effects/object_pool_manager.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/physics/physics.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/camera.h"
#include "game/game_hub.h"
#include "game/helpers/d_define.h"
#include "game/performance/optimize_controller.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "services/auto_detect_country.h"
#include "terms/damage_type.h"
#include "terms/model_status.h"
#include "terms/skill_type.h"
#include "zombies/body/part_groups.h"
#include "zombies/body/zombie_model_data.h"
#include "zombies/cuts/cache_mesh_collider.h"
#include "zombies/cuts/dismemberment.h"
#include "zombies/cuts/zur_decals_projector.h"
#include "zombies/gear/zombie_equipment.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_effect.h"
#include "zombies/zombie_tally.h"
#include "zombies/zombie_traits.h"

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

void ZombieBase::DismemberPart(ZombiePart part, const HowToCut& how) {
    if (CameraSlowMotion::IsRunning() && CameraSlowMotion::instance()->ZombieBase == this) return;
    CallOnMissPartChange();
    const PartRef detector = GetCachePart(part);
    if (!detector || AutoDetectCountry::IsKR()) return;
    for (const auto& each : dismemberments)
        if (each->IsActive())
            each->DismemberPart(zombieID, *detector, GameHub::instance()->player->mainCamera->Position(),
                                detector->Position(), how);
}

void ZombieBase::ExplodePartGroup(ZombiePartDetectOnHit& handler, Vec3 hitPoint, bool hasSpawnPart) {
    if (!CanBeDismembered() || !PartCanDismember(handler.part)) return;
    if (!Has(PartGroups::Body, handler.part)) CheckAddLostPart(PartGroups::Of(handler.part));
    CallOnMissPartChange();
    for (const auto& each : dismemberments)
        if (each->IsActive()) each->ExplodePart(zombieID, handler, hitPoint, hasSpawnPart);
}

// ---- By bullets

void ZombieBase::CutAfterKillCam(const PartHit& hit, bool mayShow) {
    const auto cut = [this, player = hit.player, type = hit.damageType, part = hit.beHitPart,
                      damage = hit.damage, point = hit.pointHit] {
        if (!Has(PartGroups::Body, part)) PartTakeDamage(player, type, part, damage, point, false);
    };
    if (mayShow && MayShowKillCam(hit.player, hit.gunDmg, hit.beHitPart, hit.pointHit))
        TriggerCameraSlowMotionAtPart(hit.player, hit.beHitPart, hit.pointHit, hit.pointHit, cut);
    else
        cut();
}

void ZombieBase::PartTakeDamage(const PlayerRef& player, DamageType damageType, ZombiePart part, double dmg,
                                Vec3 hitPoint, bool useCutWhenDropBody) {
    using enum DamageType;
    const bool isBody = Has(PartGroups::Body, part);
    if (!CanBeDismembered() || !IsOneOf(damageType, {Normal, Critical, Headshot, CritHeadshot}) ||
        !IsOneOf(CutOf(player), {Cut::CutAndExplode, isBody ? Cut::Explode : Cut::Cut}) ||
        !PartCanDismember(part))
        return;
    const bool hasForce = !player->gun->Is(GunType::Vulcan);
    if (part == ZombiePart::Head) return CutHead(dmg, hasForce);
    if (isBody) return CutBody(player, part, hitPoint, useCutWhenDropBody, hasForce);

    const std::optional<Limb> limb = LimbOf(part);
    if (!limb) return;
    const PartRef detector = GetCachePart(part);
    const bool isArm = Has(PartGroups::Arms, part), wasLost = IsLostPart(limb->upper);
    if (!(isArm ? CutArm(part, *limb, dmg, hasForce)
                : CutLeg(part, *limb, dmg, IsHitNearTop(*detector->fastCollider, hitPoint), hasForce)))
        return;
    if (!isArm || (!wasLost && IsLostPart(limb->upper))) {
        SoundManager::instance()->ZombieExplosivePart(part);
        ZombieTally::LimbLost(player, part);
    }
    ForceDropItemAndPlayEffect(detector.Get());
}

bool ZombieBase::CutArm(ZombiePart part, const Limb& arm, double dmg, bool hasForce) {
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
    DismemberPart(part, {.dropFullGroup = IsLostPart(arm.upper), .hasForce = hasForce});
    return true;
}

bool ZombieBase::CutLeg(ZombiePart part, const Limb& leg, double dmg, bool nearTop, bool hasForce) {
    const bool isShinThrough = leg.belowHp > 0 && (WearsOut(leg.belowHp, dmg) || isDead());
    const bool isThighThrough = leg.midHp > 0 && (WearsOut(leg.midHp, dmg) || isDead());
    if (!(part == leg.lower ? isShinThrough : isThighThrough)) return false;
    CheckAddLostPart(part == leg.upper && nearTop ? leg.upper | leg.lower : leg.lower);
    DismemberPart(part, {.dropFullGroup = IsLostPart(leg.upper), .hasForce = hasForce});
    return true;
}

// First the crown goes, then the jaw; the rest only with its life.
void ZombieBase::CutHead(double dmg, bool hasForce) {
    for (double* pool : {&curHeadUpperHP, &curHeadBelowHP})
        if (WearsOut(*pool, dmg) && !isDead()) DismemberPart(ZombiePart::Head, {.hasForce = hasForce});
    if (!isDead()) return;
    CheckAddLostPart(ZombiePart::Head);
    DismemberPart(ZombiePart::Head, {.dropFullGroup = true});
}

void ZombieBase::CutBody(const PlayerRef& player, ZombiePart part, Vec3 hitPoint, bool inTwo, bool hasForce) {
    if (!isDead()) return;
    CheckAddLostPart(inTwo ? PartGroups::Legs : PartGroups::Arms | PartGroups::Body | ZombiePart::Head);
    DismemberPart(part, {.dropFullGroup = true, .useCutBody = inTwo, .hasForce = hasForce});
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

void ZombieBase::CheckExplodeBody(const PlayerRef& player, bool gunDmg, DamageType damageType, Vec3 pointHit,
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
    const bool isBody = Has(PartGroups::Body, part->part);
    if (!isBody && cut != Cut::Explode) return;
    const auto burst = [=, this](Vec3 point) {
        if (isBody) return PartTakeDamage(player, damageType, part->part, damage, point, false);
        const std::optional<Limb> limb = LimbOf(part->part);
        if (limb && PartCanDismember(part->part) && !IsLostPart(limb->upper))
            ZombieTally::LimbLost(player, part->part);
        ExplodePartGroup(*part, point, Random::Range(0, 3) != 0);
    };
    if (!MayShowKillCam(player, gunDmg, part->part, pointHit)) return burst(pointHit);
    const Vec3 centre = part->fastCollider->GetWorldCenter();
    TriggerCameraSlowMotionAtPart(player, part->part, pointHit, centre, [burst, centre] { burst(centre); });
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
    const bool isArm = Has(PartGroups::Arms, part), wasLost = IsLostPart(limb.upper);
    const bool isCut = isArm ? CutArm(part, limb, dmg, false) : CutLeg(part, limb, dmg, false, false);
    if (isCut && !isArm) CheckAddLostPart(part);  // the stump of a thigh is of no use
    limb.SetHp(limb.hp - dmg);
    if (!isCut) return;
    if (!wasLost && IsLostPart(limb.upper) && CutOf(LastShotPlayer) == Cut::Fire)
        ZombieTally::LimbLost(LastShotPlayer, part);
    ForceDropItemAndPlayEffect(GetCachePart(part).Get());
}

void ZombieBase::ExplodeAllPartAfterDead() {
    if (!Gameplay::IsApplyLogicDismemberPart()) return;
    using enum ZombiePart;
    for (const ZombiePart part :
         {LeftArmBelow, LeftArmUpper, RightArmBelow, RightArmUpper, Head, BodyUpper, BodyBelow})
        if (PartCanDismember(part)) CheckAddLostPart(part);
    DismemberPart(BodyBelow, {.dropFullGroup = true, .forceSpawnDismemberPart = true});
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
            if (!IsLostPart(limb->upper)) ZombieTally::LimbLost(hit.player, target->part);
            CheckAddLostPart(limb->upper | limb->lower);
            CallOnMissPartChange();
            ExplodePartGroup(*target, hit.pointHit,
                             Random::Range(0, hit.player->gun->IsBlasterGun() ? 2 : 3) != 0);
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

// ---- A hole through its chest, each time that it has lost a share of its health there

void ZombieBase::DecalProjector(const PlayerRef& player, ZombiePart part, Vec3 hitPoint) {
    constexpr float kDepth = 0.45f, kWidest = 45;  // degrees from the middle of its chest
    const auto* gun = player ? player->gun->gunExtentConfig : nullptr;
    if (!CanUseDismember() || !Has(PartGroups::Body, part) || !gun || gun->bulletSize <= 0.01f ||
        1 - curBodySubHP / maxBodySubHP < gun->HPTrigger ||
        OptimizeController::GetCurPerformance() == PerformanceType::LOW)
        return;
    curBodySubHP = maxBodySubHP;

    const auto active =
        std::ranges::find_if(dismemberments, [](const auto& each) { return each->IsActive(); });
    if (active == dismemberments.end() || !bodyPart || holesCap.size() >= engine::Hole::kMost) return;
    Dismemberment& body = **active;
    body.InitDecalProjector();
    if (!body.CanUseDecalProjector()) return;

    const Vec3 eye = player->mainCamera->Position(), chest = bodyPart->fastCollider->GetWorldCenter();
    const auto isInFront = [&, front = bodyPart->Object().Forward().Flat()](Vec3 point) {
        return Angle(point - chest, front) <= kWidest;
    };
    for (const ObjectRef& bone : body.ScaleTo0WhenCheckDecal) bone->SetLocalScale({});
    const auto hole = CacheMeshCollider::Hit(holesCap, *body.bodySkinnedMeshRenderer, hitPoint, eye,
                                             gun->bulletSize, isInFront);
    for (const ObjectRef& bone : body.ScaleTo0WhenCheckDecal) bone->SetLocalScale(Vec3::One());
    if (!hole) return;
    body.ShowChestBone();
    ZURDecalsProjector::Project(hole->point, hole->point - eye, *body.bodySkinnedMeshRenderer, hole->bone,
                                *body.GetRenderTexture(), gun->bulletSize / 2, kDepth * Object().Scale().z);
}

void ZombieBase::RemoveHoleCap() {
    for (const auto& cap : std::exchange(holesCap, {}))
        if (cap) ObjectPoolManager::Instance()->Add(cap->Name(), cap->Object());
}

// ---- Where bodies are not cut apart: other models, and loose pieces

void ZombieBase::CutBySaw(const PlayerRef& player, ZombiePart part) {
    using enum ZombiePart;
    const bool isHigh = Has(Head | BodyUpper | LeftArmUpper | RightArmUpper, part);
    isHigh ? ForcedLostBody() : ForcedLostLegs();
    if (!IsOneOf(ZOMBIE_TYPE(), DDefine::CutAbleZombie) || hasDeactivateParasite() || !player) return;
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
    if (!traits->isSawnApart) return;
    if (part == ZombiePart::BodyBelow) ThrowPieces(player, PartGroups::Legs, dir);
    if (part == ZombiePart::BodyUpper) ThrowPieces(player, PartGroups::Arms | ZombiePart::Head, dir);
}

void ZombieBase::ThrowPieces(const PlayerRef& player, ZombiePart parts, Vec3 dir) {
    constexpr std::pair<ZombiePart, Zombie5Part> kPieces[] = {{PartGroups::LeftArm, Zombie5Part::HandL},
                                                              {PartGroups::RightArm, Zombie5Part::HandR},
                                                              {ZombiePart::Head, Zombie5Part::Head},
                                                              {PartGroups::LeftLeg, Zombie5Part::LegL},
                                                              {PartGroups::RightLeg, Zombie5Part::LegR}};
    if (!player || AutoDetectCountry::IsKR()) return;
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

}  // namespace Orvale
