// What a shot does to each thing on its line, and what is seen and heard of it.

#include "battle/camera_slow_motion.h"
#include "battle/gameplay.h"
#include "battle/props/obj_window.h"
#include "battle/scenery/control_dynamic_object.h"
#include "battle/scenery/control_effect_object.h"
#include "battle/scenery/hitable_glass.h"
#include "core/is_one_of.h"
#include "debug/cheats/fast_play.h"
#include "effects/particle_effects.h"
#include "effects/sound_manager.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "terms/damage_type.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/gear/equipment_new.h"
#include "zombies/ob_throw_by_zombie.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_effect.h"

namespace Orvale {

using engine::Vec3;

namespace {

constexpr int kMostEffectsPerEnemy = 200;

// The others count their hits once for the whole shot.
bool CountsEachHit(GunType type) {
    return !IsOneOf(type, {GunType::ShotGun, GunType::MiniGrenades, GunType::ShockWave, GunType::Blaster});
}

// Small grenades hurt by their blast, unless they strike a weak point or a stone that he carries.
bool BouncesOff(GunType type, ZombieBase& zombie, const ZombiePartDetectOnHit& part) {
    return type == GunType::MiniGrenades && zombie.GetZombieType() != ZombieModel::RipperBoss2023 &&
           part.part != ZombiePart::Stone && part.part != ZombiePart::Enviroment &&
           !IsOneOf(part.fastCollider, zombie.GetWeakPointColliers());
}

bool TakesNothing(ZombieBase& zombie, const ZombiePartDetectOnHit& part, Vec3 to) {
    return zombie.isImmune() || zombie.IsOutOfReach() || zombie.IsImmuneSpot(part, to);
}

}  // namespace

bool MainUIEvent::BulletHitZombie(PlayerController& player, GunType gunType, ZombiePartDetectOnHit* part,
                                  Vec3 pointHitFast, Vec3 to, Vec3 from, std::vector<ObjectRef>* alreadyHit,
                                  float trailSize, int order, bool freezeBySkin, bool fromGun,
                                  IDealDamage* dameDealer, bool powerFirstBullet, Vec3 normal) {
    if (!part) {
        DrawBullet(player, pointHitFast, trailSize, order);
        return false;
    }
    const Shot shot{player,       gunType,          from,    to,         trailSize, order,
                    freezeBySkin, powerFirstBullet, fromGun, dameDealer, alreadyHit};
    return HitPart(shot, *part, {part->Object(), pointHitFast, Distance(from, pointHitFast), normal});
}

bool MainUIEvent::HitPart(const Shot& shot, ZombiePartDetectOnHit& part, const BulletHit& hit) {
    if (!part.IsEnabled()) {
        DrawBullet(shot.player, hit.hitPosition, shot.trailSize, shot.order);
        return false;
    }
    if (HitLifelessPart(shot, part, hit.hitPosition)) return hitImmune = false;
    if (shot.alreadyHit) {
        if (IsOneOf(part.zombieRoot, *shot.alreadyHit)) return false;
        shot.alreadyHit->push_back(part.zombieRoot);
    }

    const Ref<ZombieBase> zombie = part.zombieBase();
    bool counts = true, hasKilled = false;
    if (zombie && !zombie->isDeadAlready) {
        const bool isImmuneSpot = TakesNothing(*zombie, part, shot.to);  // the hit may change that
        if (!BouncesOff(shot.gunType, *zombie, part)) {
            counts = part.BeHit(&shot.player, hit.hitPosition, shot.to - shot.from, shot.freezeBySkin,
                                shot.gunType == GunType::MultiRayLaser ? "pushback" : "", shot.fromGun,
                                shot.dameDealer, shot.powerFirstBullet);
            hasKilled = zombie->isDead();
        }
        if (counts) SoundManager::instance()->ZombieBeHit(&part, zombie->GetZombieType());
        if (shot.fromGun) {
            hitImmune = isImmuneSpot && !hasKilled;
            if (hitImmune) PlayHitShieldPanelAnimation(static_cast<float>(shot.player.gun->fireRate) / 1000);
        }
    }
    if (counts)
        ShowPartHit(shot, part, hit);
    else if (zombie->isImmune())
        ShowProtectedHit(part.zombieRoot.Get(), hit.hitPosition);

    if (shot.trailSize != 0 && !shot.player.gun->Is(GUNID::McMilanCS5) && !shot.powerFirstBullet)
        DrawBullet(shot.player, hit.hitPosition, shot.trailSize, shot.order);
    return hasKilled;
}

bool MainUIEvent::HitLifelessPart(const Shot& shot, ZombiePartDetectOnHit& part, Vec3 point) {
    bool leavesTrail = false;
    if (const auto thrown =
            part.part == ZombiePart::Stone ? part.Object().GetAbove<OBThrowByZombie>() : nullptr) {
        DamageType type = DamageType::Normal;
        const double damage = shot.player.gun->GetDamage(type);
        thrown->Behit(point, damage, type, nullptr, shot.powerFirstBullet);
        leavesTrail = shot.trailSize != 0;
    } else if (const auto prop =
                   part.part == ZombiePart::Enviroment ? part.Get<ControlDynamicObject>() : nullptr) {
        prop->BeHit(point, shot.gunType);
        leavesTrail = !IsOneOf(
            shot.gunType, {GunType::AutoAim, GunType::Lightning, GunType::MultiRayLaser, GunType::ChainSaw});
    } else {
        return false;
    }
    if (leavesTrail) DrawBullet(shot.player, point, shot.trailSize, shot.order);
    return true;
}

void MainUIEvent::ShowProtectedHit(engine::SceneObject* enemy, Vec3 point) {
    if (const auto& effects = ParticleEffects::instance()) effects->HitProtectedZombie(enemy, point);
    SoundManager::instance()->PlayAudio2D(EffectID::TrollProtected);
}

// The first hit on an enemy shows at the end of the frame, when a kill-cam that it starts is known.
void MainUIEvent::ShowPartHit(const Shot& shot, ZombiePartDetectOnHit& part, const BulletHit& hit) {
    GunController& gun = *shot.player.gun;
    const Ref<ZombieBase> zombie = part.zombieBase();
    const Vec3 point = hit.hitPosition, direction = (shot.to - shot.from).Normalized();
    const Vec3 outward = (hit.normal == Vec3{} ? shot.from - point : hit.normal).Flat().Normalized();

    bool showsBlood = false;
    if (IsOneOf(shot.gunType, {GunType::MultiRayLaser, GunType::ChainSaw})) {
        // They show their hits themselves.
    } else if (const auto shownSoFar = listPlayEff.find(part.zombieRoot); shownSoFar != listPlayEff.end()) {
        showsBlood = shownSoFar->second++ <= kMostEffectsPerEnemy;
        if (showsBlood)
            ZombieEffect::instance()->PlayEffectByPart(&shot.player, part.part, part, gun.IsHowl(), point,
                                                       outward, direction);
    } else if (zombie && zombie->IsHitShield()) {
        ShowProtectedHit(part.zombieRoot.Get(), point);
    } else if (shot.gunType != GunType::MiniGrenades) {
        showsBlood = true;
        StartRoutine(PlayHitEffectDelay(&shot.player, point, &part, false, outward, direction));
    }
    if (CountsEachHit(shot.gunType)) gun.BulletHitZombie();

    const auto& dealt = gun.damageTypeRecords;
    if (!showsBlood && gun.HasAristocratEffect() && !dealt.empty() && dealt.back() == DamageType::Aristocrat)
        ZombieEffect::instance()->PlayAristocratEffectOnZombie(&shot.player, nullptr, zombie.Get(), true);
}

engine::Routine<> MainUIEvent::PlayHitEffectDelay(Ref<PlayerController> player, Vec3 point,
                                                  Ref<ZombiePartDetectOnHit> part, bool isUsingHowl,
                                                  Vec3 dirNormal, Vec3 dir) {
    co_await engine::EndOfFrame();
    while (CameraSlowMotion::IsRunning()) co_await engine::NextFrame();
    if (!part || Gameplay::instance()->playingLastShotSniperStep != -1) co_return;
    ZombieEffect::instance()->PlayEffectByPart(player, part->part, *part, isUsingHowl, point, dirNormal, dir);
    listPlayEff.try_emplace(part->zombieRoot, 1);
}

// ---- What is no part of a body

void MainUIEvent::HitOther(const Shot& shot, const BulletHit& hit) {
    if (const auto gear = hit.hitObject->Get<EquipmentNew>())
        gear->Behit(shot.player, shot.gunType, hit, shot.trailSize, shot.powerFirstBullet);
    else if (!shot.powerFirstBullet)
        BulletFreeHit(shot.player, hit, shot.gunType, shot.trailSize, Distance(shot.from, shot.to),
                      shot.order);
}

void MainUIEvent::BulletFreeHit(PlayerController& player, const BulletHit& struckAt, GunType gunType,
                                float trailSize, float raycastLength, int order) {
    BulletHit hit = struckAt;  // a surface moves it, and the trail ends there
    const engine::SceneObject& struck = *hit.hitObject;
    if (const auto window = struck.Get<ObjWindow>()) return window->BrokenFrom(player.Object());
    if (const auto glass = struck.Get<HitableGlass>())
        return glass->BeHit(player, FastPlay::ForcedDamage().value_or(1), hit, trailSize);
    const bool hasTrail = !IsOneOf(
        gunType, {GunType::Lightning, GunType::AutoAim, GunType::MultiRayLaser, GunType::BrokenThor});
    if (const auto gear = struck.Get<EquipmentNew>())
        return gear->ShowBulletHit(player, hit, hasTrail ? trailSize : 0);

    if (const auto prop = struck.Get<ControlDynamicObject>())
        prop->BeHit(hit.hitPosition, gunType);
    else if (const auto surface = struck.Get<ControlEffectObject>();
             surface && gunType != GunType::MultiRayLaser)
        surface->BeHit(player, hit, gunType, raycastLength);
    else
        return;
    if (hasTrail) DrawBullet(player, hit.hitPosition, trailSize, order);
}

void MainUIEvent::CheckHitSkillItem(engine::SceneObject& target, double damage, bool powerFirstBullet) {
    if (const auto gear = target.Get<EquipmentNew>())
        gear->BeHit(damage, powerFirstBullet);
    else if (const auto hittable = target.Get<HittableObject>())
        hittable->BeHit();
}

}  // namespace Orvale
