// Shots that are no plain bullets: seekers and rockets, which fly to their targets by themselves, lightning,
// and small grenades.

#include "ui/screens/hud/main_ui_event.h"

#include "battle/gun_hits.h"
#include "battle/props/obj_window.h"
#include "battle/scenery/control_dynamic_object.h"
#include "core/is_one_of.h"
#include "effects/beams/lightting_effect.h"
#include "effects/effect_pool_manager.h"
#include "guns/gun_controller.h"
#include "player/auto_aim_manager.h"
#include "player/player_controller.h"
#include "terms/damage_type.h"
#include "ui/host/older_gui_manager.h"
#include "zombies/gear/equipment_new.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_effect.h"

namespace Orvale {

using engine::Ref, engine::Vec3;

namespace {

constexpr float kOpenAirDistance = 100;  // metres that a shot which hits nothing is seen to fly
constexpr float kSecondsBetweenRockets = 0.15f;
constexpr float kLongestLink = 4;  // metres that lightning leaps from one enemy to the next

// Whether the shot goes through this thing, such as a fence. A thing that is destroyed already counts, too.
bool IsSeenThrough(const BulletHit& hit) { return !hit.hitObject || DUtil::IsPenetrable(*hit.hitObject); }

// The part to which a seeker or rocket flies when the gun has locked on to `locked`. A thrown stone, a weak
// point and the open part of a boss are hit themselves. Otherwise the enemy picks one of his parts at random.
// The result is null if he has none that can be hit.
Ref<ZombiePartDetectOnHit> PartToStrike(ZombiePartDetectOnHit& locked, const GunController& gun) {
    const auto zombie = locked.zombieBase();
    if (!zombie || locked.part == ZombiePart::Stone || IsOneOf(locked.part, zombie->GetWeakpointParts()) ||
        (zombie->IsBoss() && zombie->OpenPart() == &locked))
        return locked;
    return zombie->GetRandomHitPart(gun.ExtHeadshotRate);  // the chance of the head, in per cent
}

// Calls `send` for each bullet of the shot, and gives the bullets to the locked targets in turns. Every
// target gets the same number, so there can be more bullets than `bulletCount`. Returns false if no target is
// locked.
template <class Send>
bool ServeLockedTargets(PlayerController& player, const Send& send) {
    std::vector<Ref<ZombiePartDetectOnHit>> targets;
    for (const auto& locked : player.autoAimManager->listTarget)
        if (const auto part = locked ? locked->Get<ZombiePartDetectOnHit>() : nullptr)
            targets.push_back(part);
    if (targets.empty()) return false;
    int sent = 0;
    while (sent < player.gun->gunConfig->bulletCount) {
        for (const auto& target : targets) {
            send(*target, PartToStrike(*target, *player.gun), sent);
            ++sent;
        }
    }
    return true;
}

// Draws several jagged beams over each other, so that the lightning looks thick. The first one from the
// muzzle has a bright core.
void DrawBeams(const GunController& gun, Vec3 from, Vec3 to, bool isFromMuzzle) {
    int count = 2;
    if (isFromMuzzle) count = gun.Is(GUNID::Laser) ? 4 : 1;
    for (int i = 0; i < count; ++i) {
        const auto beam = EffectPoolManager::instance()->SpawnEff(gun.strEffectLighting,
                                                                  /*gunBundle=*/engine::ToText(GUNID::Laser));
        const bool hasCore = isFromMuzzle && i == 0;
        if (beam) beam->Get<LighttingEffect>()->StartAction(from, to, hasCore, /*isFromBoss=*/false);
    }
}

}  // namespace

// ---- Seekers and rockets

void MainUIEvent::FireDoneAutoAim(PlayerController& player, Vec3 from, Vec3 to, bool freezeBySkin,
                                  bool powerFirstBullet) {
    GunController& gun = *player.gun;
    player.lastAct = LastAction::FireAIM;
    // Without a target, the seekers fly past the point at which the player aims.
    const Vec3 astray =
        from + (RandomPoint(from, to, gun.gunConfig->angle) - from).Normalized() * kOpenAirDistance;
    const auto send = [&](ZombiePartDetectOnHit& locked, const Ref<ZombiePartDetectOnHit>& part, int) {
        if (part) gun.AutoAimEffectMove(part.Get(), part->Position(), freezeBySkin, powerFirstBullet);
        // Only tells things such as eggs that they are hit. The seeker does the damage when it arrives.
        CheckHitSkillItem(locked.Object(), /*damage=*/0, /*powerFirstBullet=*/false);
    };
    if (ServeLockedTargets(player, send)) return;
    for (int i = 0; i < gun.gunConfig->bulletCount; ++i)
        gun.AutoAimEffectMove(/*part=*/nullptr, astray, /*freezeBySkin=*/false, /*powerFirstBullet=*/false);
}

void MainUIEvent::FireDoneRocketLauncher(PlayerController& player, Vec3, Vec3 to, bool freezeBySkin,
                                         bool powerFirstBullet) {
    GunController& gun = *player.gun;
    player.lastAct = LastAction::FireRocketLauncher;
    const auto delay = [](int order) { return static_cast<float>(order) * kSecondsBetweenRockets; };
    // Rockets without a target fly to the same point and circle around each other. For this they need a
    // number, the last argument.
    constexpr int kNoNumber = -1;
    const auto send = [&](ZombiePartDetectOnHit&, const Ref<ZombiePartDetectOnHit>& part, int order) {
        if (part)
            gun.RocketLauncherBulletMove(part.Get(), part->Position(), freezeBySkin, powerFirstBullet,
                                         delay(order), kNoNumber);
    };
    if (ServeLockedTargets(player, send)) return;
    for (int i = 0; i < gun.gunConfig->bulletCount; ++i)
        gun.RocketLauncherBulletMove(/*part=*/nullptr, to, freezeBySkin, powerFirstBullet, delay(i), i);
}

// ---- Lightning. The gun of this type is the Laser. The lightning gun BrokenThor is another type, and its
// code is in main_ui_event_launched_shots.cpp.

void MainUIEvent::FireDoneLighting(PlayerController& player, Vec3 from, Vec3 to, GunType gunType,
                                   bool freezeBySkin, bool powerFirstBullet) {
    const GunController& gun = *player.gun;
    player.lastAct = LastAction::FireLighting;
    const Shot shot{player,          gunType,     from,         to,
                    /*trailSize=*/0, /*order=*/0, freezeBySkin, powerFirstBullet};
    const Vec3 muzzle = gun.OBFire().Position();
    std::vector<BulletHit> hits = Trace(shot, gun.gunConfig->radiusCast, gun.gunConfig->radiusCast,
                                        /*limit=*/1, /*isArmorPiercing=*/false);
    std::erase_if(hits, IsSeenThrough);
    if (hits.empty())
        DrawBeams(gun, muzzle, from + (to - from).Normalized() * kOpenAirDistance, /*isFromMuzzle=*/true);
    for (const BulletHit& hit : hits) {
        if (!hit.hitObject) continue;
        DrawBullet(player, hit.hitPosition, /*trailSize=*/0, /*order=*/0);  // a trail of size 0 is not seen
        if (const auto part = hit.hitObject->Get<ZombiePartDetectOnHit>()) {
            StrikeChain(shot, *part);
        } else if (const auto window = hit.hitObject->Get<ObjWindow>()) {
            window->BrokenFrom(player.Object());
        } else {
            if (const auto gear = hit.hitObject->Get<EquipmentNew>())
                gear->Behit(player, gunType, hit, /*trailSize=*/0, powerFirstBullet);
            else if (const auto prop = hit.hitObject->Get<ControlDynamicObject>())
                prop->BeHit(hit.hitPosition, gunType);
            DrawBeams(gun, muzzle, hit.hitPosition, /*isFromMuzzle=*/true);
        }
    }
}

// The lightning hits `first`, and leaps from there to the nearest enemies one after the other. `bulletCount`
// is the number of enemies that it can hit.
void MainUIEvent::StrikeChain(const Shot& shot, ZombiePartDetectOnHit& first) {
    GunController& gun = *shot.player.gun;
    const Vec3 direction = (shot.to - shot.from).Normalized();
    const auto links = ZombiePoolManager::Instance()->GetListColliderLightning(
        first, gun.gunConfig->bulletCount, kLongestLink);
    Vec3 origin = gun.OBFire().Position();
    bool isFromMuzzle = true, hasCounted = false;
    for (const Ref<ZombiePartDetectOnHit>& link : links) {
        if (!link) continue;
        DrawBeams(gun, origin, link->Position(), isFromMuzzle);
        isFromMuzzle = false;
        origin = link->Position();
        if (HitLifelessPart(shot, *link, origin)) continue;
        if (link->part == ZombiePart::NonHit) {
            // A protected part. With DamageType::Block a shield shows in place of a number.
            GuiManager::instance()->ShowDamage(/*damage=*/1, DamageType::Block, origin, /*toxic=*/false,
                                               /*recover=*/false, link->zombieBase().Get());
        } else if (!IsOneOf(link->part, {ZombiePart::None, ZombiePart::Pumpkin, ZombiePart::Parasite})) {
            if (!hasCounted) gun.BulletHitZombie();  // the whole chain counts as one hit
            hasCounted = true;
            link->BeHit(&shot.player, origin, /*dir=*/{}, shot.freezeBySkin, /*extraeffect=*/"",
                        /*fromGun=*/true, /*dameDealer=*/nullptr, shot.powerFirstBullet);
            ZombieEffect& effects = *ZombieEffect::instance();
            // Blood and sparks only show while the skill Cybernetik works.
            if (gun.hasCyberDamage && gun.activeCyberDamage)
                effects.PlayEffectByPart(&shot.player, link->part, *link, gun.IsHowl(), origin, direction,
                                         direction);
            effects.PlayAristocratEffectOnZombie(&shot.player, link.Get(), /*zombie=*/nullptr,
                                                 /*removeRecord=*/true);
        }
    }
    CheckHitSkillItem(first.Object(), /*damage=*/0, /*powerFirstBullet=*/false);
}

// ---- Small grenades. They hit at once, without a flight. A grenade that hits nothing does not explode.

void MainUIEvent::FireDoneMiniGrenades(PlayerController& player, Vec3 from, Vec3 to, bool freezeBySkin,
                                       bool powerFirstBullet) {
    const UpgradeWeaponRecord& record = *player.gun->gunConfig;
    player.lastAct = LastAction::FireMGL;
    const Shot shot{player,
                    GunType::MiniGrenades,
                    from,
                    to,
                    record.trailSize,
                    /*order=*/0,
                    freezeBySkin,
                    powerFirstBullet,
                    /*fromGun=*/true,
                    /*dameDealer=*/nullptr,
                    &listZBOBHitted};
    std::vector<BulletHit> hits =
        Trace(shot, record.radiusCast, record.radiusCast, /*limit=*/1, /*isArmorPiercing=*/false);
    std::erase_if(hits, IsSeenThrough);
    if (hits.empty())
        DrawBullet(player, from + (to - from).Normalized() * kOpenAirDistance, record.trailSize,
                   /*order=*/0);
    for (const BulletHit& hit : hits) {
        if (!hit.hitObject) continue;
        DrawBullet(player, hit.hitPosition, record.trailSize, /*order=*/0);
        if (const auto part = hit.hitObject->Get<ZombiePartDetectOnHit>()) {
            HitPart(shot, *part, hit);
            // The hit can have destroyed the part.
            if (part) CheckHitSkillItem(part->Object(), /*damage=*/0, /*powerFirstBullet=*/false);
        } else if (const auto window = hit.hitObject->Get<ObjWindow>()) {
            window->BrokenFrom(player.Object());
        } else if (const auto gear = hit.hitObject->Get<EquipmentNew>()) {
            gear->Behit(player, shot.gunType, hit, record.trailSize, powerFirstBullet);
        } else if (const auto prop = hit.hitObject->Get<ControlDynamicObject>()) {
            prop->BeHit(hit.hitPosition, shot.gunType);
        }
        player.UseMiniGrenades(hit.hitPosition, freezeBySkin, powerFirstBullet);  // the blast
    }
}

}  // namespace Orvale
