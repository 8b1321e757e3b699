// What a shot does to each thing that it hits, and how the hit looks and sounds. There are three cases:
// - HitPart: a part of an enemy's body. Some stones and props have such a part, too (HitLifelessPart).
// - HitOther: an enemy's gear, which takes the gun's damage.
// - BulletFreeHit: windows, glass, props and the ground.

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

constexpr int kMostEffectsPerEnemy = 200;  // a shot shows no more effects than this on the same enemy

// The skin skill Cybernetik counts hits (GunController::BulletHitZombie). These four types of guns count a
// whole shot as one hit, in their own code.
bool CountsEachHit(GunType type) {
    return !IsOneOf(type, {GunType::ShotGun, GunType::MiniGrenades, GunType::ShockWave, GunType::Blaster});
}

// A small grenade itself does no damage, because its blast does. It only hurts where it strikes a weak point,
// a stone or a prop. Vine Ripper (RipperBoss2023) is hurt by the grenade anywhere.
bool OnlyBlastHurts(GunType type, ZombieBase& zombie, const ZombiePartDetectOnHit& part) {
    return type == GunType::MiniGrenades && zombie.GetZombieType() != ZombieModel::RipperBoss2023 &&
           part.part != ZombiePart::Stone && part.part != ZombiePart::Enviroment &&
           !IsOneOf(part.fastCollider, zombie.GetWeakPointColliers());
}

// Whether a hit on this part does no damage now. `to` is the end of the shot's line.
bool TakesNoDamage(ZombieBase& zombie, const ZombiePartDetectOnHit& part, Vec3 to) {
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
    if (!part.IsEnabled()) {  // shots can't hurt this part now, but the trail still ends here
        DrawBullet(shot.player, hit.hitPosition, shot.trailSize, shot.order);
        return false;
    }
    if (HitLifelessPart(shot, part, hit.hitPosition)) {
        hitImmune = false;  // so that the crosshair shows the hit
        return false;
    }
    if (shot.alreadyHit) {
        if (IsOneOf(part.zombieRoot, *shot.alreadyHit)) return false;
        shot.alreadyHit->push_back(part.zombieRoot);
    }

    const Ref<ZombieBase> zombie = part.zombieBase();
    bool counts = true, hasKilled = false;
    // `isDeadAlready` is true once the battle has counted the enemy's death. Until then a body can be hit
    // again.
    if (zombie && !zombie->isDeadAlready) {
        // This has to be asked before the hit, which can change the answer.
        const bool isImmuneSpot = TakesNoDamage(*zombie, part, shot.to);
        if (!OnlyBlastHurts(shot.gunType, *zombie, part)) {
            // Laser bolts push the enemy back. `counts` is false if the part is protected or the enemy
            // immune.
            counts = part.BeHit(&shot.player, hit.hitPosition, shot.to - shot.from, shot.freezeBySkin,
                                shot.gunType == GunType::MultiRayLaser ? "pushback" : "", shot.fromGun,
                                shot.dameDealer, shot.powerFirstBullet);
            hasKilled = zombie->isDead();
        }
        if (counts) SoundManager::instance()->ZombieBeHit(&part, zombie->GetZombieType());
        if (shot.fromGun) {
            hitImmune = isImmuneSpot && !hasKilled;
            // The shield at the crosshair shows until the next shot. `fireRate` is in milliseconds.
            if (hitImmune) PlayHitShieldPanelAnimation(static_cast<float>(shot.player.gun->fireRate) / 1000);
        }
    }
    if (counts)
        ShowPartHit(shot, part, hit);
    else if (zombie->isImmune())
        ShowProtectedHit(part.zombieRoot.Get(), hit.hitPosition);

    // The smoke of the heavy rifle (McMilanCS5) does not end at the enemy: see FireDoneNormal. A shot
    // that the card PowerFirstBullet makes stronger leaves no trail.
    if (shot.trailSize != 0 && !shot.player.gun->Is(GUNID::McMilanCS5) && !shot.powerFirstBullet)
        DrawBullet(shot.player, hit.hitPosition, shot.trailSize, shot.order);
    return hasKilled;
}

// Some things have a part like that of a body: stones that enemies throw, and props. They take the hit here.
bool MainUIEvent::HitLifelessPart(const Shot& shot, ZombiePartDetectOnHit& part, Vec3 point) {
    bool leavesTrail = false;
    if (const auto thrown =
            part.part == ZombiePart::Stone ? part.Object().GetAbove<OBThrowByZombie>() : nullptr) {
        DamageType type = DamageType::Normal;
        const double damage = shot.player.gun->GetDamage(type);
        thrown->Behit(point, damage, type, /*target=*/nullptr, shot.powerFirstBullet);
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

// Sparks in place of blood: the enemy takes no damage.
void MainUIEvent::ShowProtectedHit(engine::SceneObject* enemy, Vec3 point) {
    if (const auto& effects = ParticleEffects::instance()) effects->HitProtectedZombie(enemy, point);
    SoundManager::instance()->PlayAudio2D(EffectID::TrollProtected);
}

// Shows blood, sparks or the mark of a skill. A shot's first hit on an enemy shows its effect at the end of
// the frame (PlayHitEffectDelay): the hit can start a kill-cam, a slow motion of the death, and then the
// effect has to wait until the kill-cam is over. Further hits by the same shot show at once.
void MainUIEvent::ShowPartHit(const Shot& shot, ZombiePartDetectOnHit& part, const BulletHit& hit) {
    GunController& gun = *shot.player.gun;
    const Ref<ZombieBase> zombie = part.zombieBase();
    const Vec3 point = hit.hitPosition, direction = (shot.to - shot.from).Normalized();
    // The direction in which blood sprays: away from the body, and level.
    // Some hits have no normal, such as those of a drone's shotgun.
    const Vec3 outward = (hit.normal == Vec3{} ? shot.from - point : hit.normal).Flat().Normalized();

    bool showsBlood = false;
    if (IsOneOf(shot.gunType, {GunType::MultiRayLaser, GunType::ChainSaw})) {
        // Laser bolts and saws show their hits themselves.
    } else if (const auto shownSoFar = listPlayEff.find(part.zombieRoot); shownSoFar != listPlayEff.end()) {
        showsBlood = shownSoFar->second <= kMostEffectsPerEnemy;
        ++shownSoFar->second;
        if (showsBlood)
            ZombieEffect::instance()->PlayEffectByPart(&shot.player, part.part, part, gun.IsHowl(), point,
                                                       outward, direction);
    } else if (zombie && zombie->IsHitShield()) {
        ShowProtectedHit(part.zombieRoot.Get(), point);
    } else if (shot.gunType != GunType::MiniGrenades) {  // a small grenade shows its blast instead
        showsBlood = true;
        // The howl has an effect of its own for hits, but a shot's first hit on an enemy never shows it.
        StartRoutine(
            PlayHitEffectDelay(&shot.player, point, &part, /*isUsingHowl=*/false, outward, direction));
    }
    if (CountsEachHit(shot.gunType)) gun.BulletHitZombie();

    // Blood comes with the mark of the skill Aristocrat. Without blood, the mark has to be shown here.
    // `removeRecord` removes the hit from `damageTypeRecords`, so that it gives no second mark.
    const auto& dealt = gun.damageTypeRecords;
    const bool isAristocratHit = !dealt.empty() && dealt.back() == DamageType::Aristocrat;
    if (!showsBlood && gun.HasAristocratEffect() && isAristocratHit)
        ZombieEffect::instance()->PlayAristocratEffectOnZombie(&shot.player, /*detector=*/nullptr,
                                                               zombie.Get(), /*removeRecord=*/true);
}

engine::Routine<> MainUIEvent::PlayHitEffectDelay(Ref<PlayerController> player, Vec3 point,
                                                  Ref<ZombiePartDetectOnHit> part, bool isUsingHowl,
                                                  Vec3 dirNormal, Vec3 dir) {
    co_await engine::EndOfFrame();
    while (CameraSlowMotion::IsRunning()) co_await engine::NextFrame();
    // A film shows a sniper's last shot; -1 means that there is no film.
    const bool isFilmed = Gameplay::instance()->playingLastShotSniperStep != -1;
    if (!part || isFilmed) co_return;
    ZombieEffect::instance()->PlayEffectByPart(player, part->part, *part, isUsingHowl, point, dirNormal, dir);
    listPlayEff.try_emplace(part->zombieRoot, 1);
}

// ---- Hits on things

// Unlike BulletFreeHit, this also deals the gun's damage to gear: EquipmentNew::Behit works the damage out
// and shows the hit, while EquipmentNew::BeHit only takes the damage.
void MainUIEvent::HitOther(const Shot& shot, const BulletHit& hit) {
    if (const auto gear = hit.hitObject->Get<EquipmentNew>())
        gear->Behit(shot.player, shot.gunType, hit, shot.trailSize, shot.powerFirstBullet);
    else if (!shot.powerFirstBullet)  // the stronger first bullet breaks no windows or glass
        BulletFreeHit(shot.player, hit, shot.gunType, shot.trailSize, Distance(shot.from, shot.to),
                      shot.order);
}

void MainUIEvent::BulletFreeHit(PlayerController& player, const BulletHit& struckAt, GunType gunType,
                                float trailSize, float raycastLength, int order) {
    // A copy, because ControlEffectObject::BeHit moves the point of the hit. The trail then ends there.
    BulletHit hit = struckAt;
    const engine::SceneObject& struck = *hit.hitObject;
    if (const auto window = struck.Get<ObjWindow>()) return window->BrokenFrom(player.Object());
    if (const auto glass = struck.Get<HitableGlass>()) {
        // Every gun does the same damage to glass, except with a cheat of the developers.
        const double damage = FastPlay::ForcedDamage().value_or(1);
        return glass->BeHit(player, damage, hit, trailSize);
    }
    const bool hasTrail = !IsOneOf(
        gunType, {GunType::Lightning, GunType::AutoAim, GunType::MultiRayLaser, GunType::BrokenThor});
    // This only shows the hit. The caller deals the damage to gear, with CheckHitSkillItem.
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

// Gear takes the damage. Other things, such as eggs and crystals, only notice that they are hit.
void MainUIEvent::CheckHitSkillItem(engine::SceneObject& target, double damage, bool powerFirstBullet) {
    if (const auto gear = target.Get<EquipmentNew>())
        gear->BeHit(damage, powerFirstBullet);
    else if (const auto hittable = target.Get<HittableObject>())
        hittable->BeHit();
}

}  // namespace Orvale
