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

// Takes the damage from a health pool. Returns true if this damage has emptied the pool, and false if the
// pool was empty before.
bool WearsOut(double& pool, double damage) {
    if (pool <= 0) return false;
    pool -= damage;
    return pool <= 0;
}

// Whether the point is in the upper half of the limb's piece.
bool IsHitNearTop(const FastCollider& collider, Vec3 point) {
    const FastColliderNode& bone = collider.colliderNodes.front();
    return Distance(point, bone.GetWorldFirstPt()) < Distance(point, bone.GetWorldLastPt());
}

// The part that is nearest to the middle of the player's view.
ZombieBase::PartRef AimedPart(const ZombieBase& zombie, const PlayerController& player) {
    const engine::SceneObject& eye = player.mainCamera->Object();
    return zombie.GetPartNearHitPointByAngle(eye.Position(), eye.Position() + eye.Forward());
}

}  // namespace

// ---- Which parts can come off
//
// Three things decide: whether the battle shows cuts at all (IsApplyLogicDismemberPart), whether the enemy's
// row of the table allows them (`canBeCutOff` while he lives, `canBeCutOffAfterDead`), and what the gun does
// (CutOf).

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
    const auto canCut = [&](const auto& cuts) { return cuts->IsActive() && cuts->CanCut(*detector); };
    return detector && std::ranges::any_of(dismemberments, canCut);
}

// Reports that a part is lost. An enemy drops his stick when he has lost the right arm or a leg.
void ZombieBase::CallOnMissPartChange() {
    OnMissPartChange();
    if (CanAttackByStick() && (curRArmHP <= 0 || isCrawl())) zombieEquipment->DropStick();
}

// Cuts a part off the model. While the kill-cam films this enemy, nothing comes off; the film itself ends
// with the cut.
void ZombieBase::DismemberPart(ZombiePart part, const HowToCut& how) {
    if (CameraSlowMotion::IsRunning() && CameraSlowMotion::instance()->ZombieBase == this) return;
    CallOnMissPartChange();
    const PartRef detector = GetCachePart(part);
    if (!detector || AutoDetectCountry::IsKR()) return;  // the game shows no gore in Korea
    for (const auto& cuts : dismemberments)
        if (cuts->IsActive())
            cuts->DismemberPart(zombieID, *detector, GameHub::instance()->player->mainCamera->Position(),
                                detector->Position(), how);
}

void ZombieBase::ExplodePartGroup(ZombiePartDetectOnHit& handler, Vec3 hitPoint, bool hasSpawnPart) {
    if (!CanBeDismembered() || !PartCanDismember(handler.part)) return;
    if (!Has(PartGroups::Body, handler.part)) CheckAddLostPart(PartGroups::Of(handler.part));
    CallOnMissPartChange();
    for (const auto& cuts : dismemberments)
        if (cuts->IsActive()) cuts->ExplodePart(zombieID, handler, hitPoint, hasSpawnPart);
}

// ---- Cuts by bullets

// Cuts the part that was hit, at once or at the end of a kill-cam. The trunk is left to CheckExplodeBody.
void ZombieBase::CutAfterKillCam(const PartHit& hit, bool mayShow) {
    const auto cut = [this, player = hit.player, type = hit.damageType, part = hit.beHitPart,
                      damage = hit.damage, point = hit.pointHit] {
        if (Has(PartGroups::Body, part)) return;
        PartTakeDamage(player, type, part, damage, point, /*useCutWhenDropBody=*/false);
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
    const bool isBullet = IsOneOf(damageType, {Normal, Critical, Headshot, CritHeadshot});
    const bool canGunCutIt = IsOneOf(CutOf(player), {Cut::CutAndExplode, isBody ? Cut::Explode : Cut::Cut});
    if (!CanBeDismembered() || !isBullet || !canGunCutIt || !PartCanDismember(part)) return;
    const bool hasForce = !player->gun->Is(GunType::Vulcan);  // pieces drop without a push from this gun
    if (part == ZombiePart::Head) return CutHead(dmg, hasForce);
    if (isBody) return CutBody(player, part, hitPoint, useCutWhenDropBody, hasForce);

    const std::optional<Limb> limb = LimbOf(part);
    if (!limb) return;
    const PartRef detector = GetCachePart(part);
    const bool isArm = Has(PartGroups::Arms, part), wasLost = IsLostPart(limb->upper);
    const bool isCut =
        isArm ? CutArm(part, *limb, dmg, hasForce)
              : CutLeg(part, *limb, dmg, IsHitNearTop(*detector->fastCollider, hitPoint), hasForce);
    if (!isCut) return;
    // Each piece of a leg counts for quests, but an arm only as a whole.
    const bool hasLostWholeArm = isArm && !wasLost && IsLostPart(limb->upper);
    if (!isArm || hasLostWholeArm) {
        SoundManager::instance()->ZombieExplosivePart(part);
        ZombieTally::LimbLost(player, part);
    }
    ForceDropItemAndPlayEffect(detector.Get());
}

// A hit on the forearm can cut off the forearm. A hit on the upper arm can cut through the elbow, or take the
// whole arm if the arm has no health left or the enemy is dead.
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

// A hit on the shin can cut off the shin. A hit on the thigh can cut off the shin, or near the hip the whole
// leg.
bool ZombieBase::CutLeg(ZombiePart part, const Limb& leg, double dmg, bool nearTop, bool hasForce) {
    const bool isShinThrough = leg.belowHp > 0 && (WearsOut(leg.belowHp, dmg) || isDead());
    const bool isThighThrough = leg.midHp > 0 && (WearsOut(leg.midHp, dmg) || isDead());
    const bool isCut = part == leg.lower ? isShinThrough : isThighThrough;
    if (!isCut) return false;
    CheckAddLostPart(part == leg.upper && nearTop ? leg.upper | leg.lower : leg.lower);
    DismemberPart(part, {.dropFullGroup = IsLostPart(leg.upper), .hasForce = hasForce});
    return true;
}

// While the enemy lives, he can lose the top of his head and then his jaw. He only loses the whole head by
// dying.
void ZombieBase::CutHead(double dmg, bool hasForce) {
    for (double* pool : {&curHeadUpperHP, &curHeadBelowHP})
        if (WearsOut(*pool, dmg) && !isDead()) DismemberPart(ZombiePart::Head, {.hasForce = hasForce});
    if (!isDead()) return;
    CheckAddLostPart(ZombiePart::Head);
    DismemberPart(ZombiePart::Head, {.dropFullGroup = true});
}

// Only the trunk of a dead enemy comes apart: a saw cuts it in two, and other guns let it burst. A body that
// bursts falls a little later.
void ZombieBase::CutBody(const PlayerRef& player, ZombiePart part, Vec3 hitPoint, bool inTwo, bool hasForce) {
    constexpr float kFallsLater = 0.2f;  // seconds
    if (!isDead()) return;
    CheckAddLostPart(inTwo ? PartGroups::Legs : PartGroups::Arms | PartGroups::Body | ZombiePart::Head);
    DismemberPart(part, {.dropFullGroup = true, .useCutBody = inTwo, .hasForce = hasForce});
    if (inTwo) {
        _cutBodyAndLeg = true;
    } else {
        ZombieEffect::instance()->PlayEffectPartExplodeBlood(player, hitPoint, {}, {});
        _delayRagdoll = kFallsLater;
    }
    SoundManager::instance()->ZombieExplosivePart(part);
    ZombieEffect::instance()->PlayEffectZombiePartDead(GetCachePart(part)->Position(), player);
}

// ---- Cuts by the killing hit

// `useCutWhenDropBody` is true for saws, which cut the body in two at the waist. Other guns let a part burst:
// the trunk, or, if the gun can only let parts burst, also a limb or the head. In PartTakeDamage, the health
// of the part doesn't matter any more, so any damage will do. This function passes that of the enemy's own
// blows.
void ZombieBase::CheckExplodeBody(const PlayerRef& player, bool gunDmg, DamageType damageType, Vec3 pointHit,
                                  bool useCutWhenDropBody) {
    if (!CanBeDismembered() || !player) return;
    if (useCutWhenDropBody) {
        const PartRef waist = GetCachePart(ZombiePart::BodyBelow);
        if (waist && !IsLostPart(PartGroups::Legs))
            PartTakeDamage(player, damageType, waist->part, damage, waist->Position(), useCutWhenDropBody);
        return;
    }
    constexpr float kNearHit = 0.4f;  // metres
    const Cut cut = CutOf(player);
    if (!IsOneOf(damageType, {DamageType::Normal, DamageType::Critical, DamageType::CritHeadshot}) ||
        !IsOneOf(cut, {Cut::CutAndExplode, Cut::Explode}))
        return;
    const PartRef part = cut == Cut::CutAndExplode || player->gun->IsBlasterGun()
                             ? AimedPart(*this, *player)
                             : GetPartNearHitPoint(pointHit, kNearHit, /*priorityBody=*/true);
    if (!part) return;
    const bool isBody = Has(PartGroups::Body, part->part);
    if (!isBody && cut != Cut::Explode) return;
    const auto burst = [=, this](Vec3 point) {
        if (isBody)
            return PartTakeDamage(player, damageType, part->part, damage, point,
                                  /*useCutWhenDropBody=*/false);
        const std::optional<Limb> limb = LimbOf(part->part);
        if (limb && PartCanDismember(part->part) && !IsLostPart(limb->upper))
            ZombieTally::LimbLost(player, part->part);
        const bool leavesPiece = Random::Range(0, 3) != 0;  // two times out of three
        ExplodePartGroup(*part, point, leavesPiece);
    };
    if (!MayShowKillCam(player, gunDmg, part->part, pointHit)) return burst(pointHit);
    const Vec3 centre = part->fastCollider->GetWorldCenter();
    TriggerCameraSlowMotionAtPart(player, part->part, pointHit, centre, [burst, centre] { burst(centre); });
}

// Fire burns off a random piece of a limb. For legs, only the thighs are candidates, and they take the shins
// along.
void ZombieBase::PartTakeDamageByFire(double dmg) {
    if (!CanUseDismember() || !CanZombieBeCutOff()) return;
    std::vector<ZombiePart> intact;
    for (const Limb& limb : Limbs()) {
        if (Has(PartGroups::Arms, limb.lower) && limb.belowHp > 0) intact.push_back(limb.lower);
        if (limb.midHp > 0) intact.push_back(limb.upper);
    }
    if (intact.empty()) return;
    // A generator of its own, so that this choice uses up none of the battle's random numbers.
    engine::RandomSource generator(static_cast<std::uint64_t>(uuid));
    const int choice = generator.Range(0, static_cast<int>(intact.size()));
    const ZombiePart part = intact[static_cast<std::size_t>(choice)];
    _beHitPart.push_back(part);

    const Limb limb = *LimbOf(part);
    const bool isArm = Has(PartGroups::Arms, part), wasLost = IsLostPart(limb.upper);
    const bool isCut = isArm ? CutArm(part, limb, dmg, /*hasForce=*/false)
                             : CutLeg(part, limb, dmg, /*nearTop=*/false, /*hasForce=*/false);
    if (isCut && !isArm) CheckAddLostPart(part);  // the rest of the thigh counts as lost, too
    limb.SetHp(limb.hp - dmg);
    if (!isCut) return;
    if (!wasLost && IsLostPart(limb.upper) && CutOf(LastShotPlayer) == Cut::Fire)
        ZombieTally::LimbLost(LastShotPlayer, part);
    ForceDropItemAndPlayEffect(GetCachePart(part).Get());
}

// The whole body bursts, except the legs.
void ZombieBase::ExplodeAllPartAfterDead() {
    if (!Gameplay::IsApplyLogicDismemberPart()) return;
    using enum ZombiePart;
    for (const ZombiePart part :
         {LeftArmBelow, LeftArmUpper, RightArmBelow, RightArmUpper, Head, BodyUpper, BodyBelow})
        if (PartCanDismember(part)) CheckAddLostPart(part);
    DismemberPart(BodyBelow, {.dropFullGroup = true, .forceSpawnDismemberPart = true});
}

void ZombieBase::ExploseAfterDead(float damAsPercent, float radius) {
    constexpr int kMostThrown = 3;  // the blast throws this many enemies, and further ones only take damage
    if (const auto blast = EffectPoolManager::instance()->SpawnEff("Effects/Ef_ZombieBoomExplosion_orange"))
        blast->SetPosition(Position());
    SoundManager::instance()->ZombieExplosivePart(partDead);
    int count = 0;
    for (const auto& other : ZombiePoolManager::Instance()->GetZombieInRange(Position(), radius)) {
        const bool isThrown = count < kMostThrown;
        ++count;
        other->BeHitSkill({.player = LastShotPlayer,
                           .skill = AnimSkill::Fire,
                           .damage = damAsPercent / 100 * other->totalHP,
                           .pointHit = Position(),
                           .dir = other->Position() - Position(),
                           .skillType = Skill_Type::FireEnvir,
                           .isRagdoll = isThrown});
    }
    Despawn(/*force=*/false);
}

// ---- Cuts by the bolts of blasters and by blasts, while the enemy lives

// A limb that has no health left bursts as a whole. A bolt aimed at the chest can make a hole.
void ZombieBase::CutBySkill(const SkillHit& hit) {
    constexpr float kNearBlast = 1;  // metres
    const bool isBolt = hit.player->gun->IsBlasterGun();
    const PartRef aimed = AimedPart(*this, *hit.player);
    const PartRef target =
        isBolt ? aimed : GetPartNearHitPoint(hit.pointHit, kNearBlast, /*priorityBody=*/false);
    const std::optional<Limb> limb = target && CanZombieBeCutOff() ? LimbOf(target->part) : std::nullopt;
    if (limb) {
        limb->SetHp(limb->hp - hit.damage);
        if (limb->hp <= 0) {
            limb->midHp = limb->belowHp = 0;
            if (!IsLostPart(limb->upper)) ZombieTally::LimbLost(hit.player, target->part);
            CheckAddLostPart(limb->upper | limb->lower);
            CallOnMissPartChange();
            const bool leavesPiece = Random::Range(0, isBolt ? 2 : 3) != 0;  // bolts: one time out of two
            ExplodePartGroup(*target, hit.pointHit, leavesPiece);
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

// ---- Holes through the chest, through which players can see

// Makes a hole each time that the trunk has lost a share of its health. The share (`HPTrigger`) depends on
// the gun.
void ZombieBase::DecalProjector(const PlayerRef& player, ZombiePart part, Vec3 hitPoint) {
    constexpr float kDepth = 0.45f;    // metres, at the usual size of an enemy
    constexpr float kWidest = 45;      // degrees from the middle of the chest
    constexpr float kNoWound = 0.01f;  // a gun with such a small bullet makes no holes
    const auto* gun = player ? player->gun->gunExtentConfig : nullptr;
    if (!CanUseDismember() || !Has(PartGroups::Body, part) || !gun || gun->bulletSize <= kNoWound ||
        1 - curBodySubHP / maxBodySubHP < gun->HPTrigger ||
        OptimizeController::GetCurPerformance() == PerformanceType::LOW)
        return;
    curBodySubHP = maxBodySubHP;

    const auto active =
        std::ranges::find_if(dismemberments, [](const auto& cuts) { return cuts->IsActive(); });
    if (active == dismemberments.end() || !bodyPart || holesCap.size() >= engine::Hole::kMost) return;
    Dismemberment& body = **active;
    body.InitDecalProjector();
    if (!body.CanUseDecalProjector()) return;

    const Vec3 eye = player->mainCamera->Position(), chest = bodyPart->fastCollider->GetWorldCenter();
    const auto isInFront = [&, front = bodyPart->Object().Forward().Flat()](Vec3 point) {
        return Angle(point - chest, front) <= kWidest;
    };
    // Some bones get no holes. They shrink to nothing while the place of the hole is looked for.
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

// ---- Battles that don't cut bodies apart
//
// There, the enemy changes to a finished model without the lost part, and loose limbs fly off.

void ZombieBase::CutBySaw(const PlayerRef& player, ZombiePart part) {
    using enum ZombiePart;
    const bool isHigh = Has(Head | BodyUpper | LeftArmUpper | RightArmUpper, part);
    if (isHigh)
        ForcedLostBody();
    else
        ForcedLostLegs();
    if (!IsOneOf(ZOMBIE_TYPE(), DDefine::CutAbleZombie) || hasDeactivateParasite() || !player) return;
    ZombieModelData::instance()->ActivateModel(ZOMBIE_TYPE(),
                                               isHigh ? ModelStatus::Uppper_Body : ModelStatus::Legs, *this);
    Saw_DropPart(player, isHigh ? BodyUpper : BodyBelow, Position() - player->Position());
}

// A hit on the trunk lets all parts fly off that the enemy still has.
void ZombieBase::DropPart(const PlayerRef& player, ZombiePart part, Vec3 dir) {
    if (!CanZombieBeCutOff()) return;
    ThrowPieces(player, Has(PartGroups::Body, part) ? ~LostGroups() : part, dir);
}

// All lost parts, where a limb that lacks one piece counts as lost.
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

// Stronger guns throw the limbs faster, and a greater distance to the player makes them slower.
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
