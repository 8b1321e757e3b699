// The shots that are no plain bullets: those that seek their targets, lightning, and grenades.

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

constexpr float kOpenAirDistance = 100;
constexpr float kSecondsBetweenRockets = 0.15f;
constexpr float kLongestLink = 4;  // metres that lightning jumps

bool IsSeenThrough(const BulletHit& hit) { return !hit.hitObject || DUtil::IsPenetrable(*hit.hitObject); }

// A weak point is struck itself, and what is open of a boss; else the enemy says where. Absent when it offers
// nothing.
Ref<ZombiePartDetectOnHit> PartToStrike(ZombiePartDetectOnHit& locked, const GunController& gun) {
    const auto zombie = locked.zombieBase();
    if (!zombie || locked.part == ZombiePart::Stone || IsOneOf(locked.part, zombie->GetWeakpointParts()) ||
        (zombie->IsBoss() && zombie->OpenPart() == &locked))
        return locked;
    return zombie->GetRandomHitPart(gun.ExtHeadshotRate);
}

// Round after round through the locked targets, until the gun's bullets are served. The last round is a whole
// one. False when there is no target.
template <class Send>
bool ServeLockedTargets(PlayerController& player, const Send& send) {
    std::vector<Ref<ZombiePartDetectOnHit>> targets;
    for (const auto& locked : player.autoAimManager->listTarget)
        if (const auto part = locked ? locked->Get<ZombiePartDetectOnHit>() : nullptr)
            targets.push_back(part);
    if (targets.empty()) return false;
    for (int sent = 0; sent < player.gun->gunConfig->bulletCount;)
        for (const auto& target : targets) send(*target, PartToStrike(*target, *player.gun), sent++);
    return true;
}

// The first beam from the muzzle has a core.
void DrawBeams(const GunController& gun, Vec3 from, Vec3 to, bool isFromMuzzle) {
    const int count = !isFromMuzzle ? 2 : gun.Is(GUNID::Laser) ? 4 : 1;
    for (int i = 0; i < count; ++i)
        if (const auto beam =
                EffectPoolManager::instance()->SpawnEff(gun.strEffectLighting, engine::ToText(GUNID::Laser)))
            beam->Get<LighttingEffect>()->StartAction(from, to, isFromMuzzle && i == 0, false);
}

}  // namespace

// ---- Shots that seek

void MainUIEvent::FireDoneAutoAim(PlayerController& player, Vec3 from, Vec3 to, bool freezeBySkin,
                                  bool powerFirstBullet) {
    GunController& gun = *player.gun;
    player.lastAct = LastAction::FireAIM;
    const Vec3 astray =
        from + (RandomPoint(from, to, gun.gunConfig->angle) - from).Normalized() * kOpenAirDistance;
    const auto send = [&](ZombiePartDetectOnHit& locked, const Ref<ZombiePartDetectOnHit>& part, int) {
        if (part) gun.AutoAimEffectMove(part.Get(), part->Position(), freezeBySkin, powerFirstBullet);
        CheckHitSkillItem(locked.Object(), 0, false);
    };
    if (ServeLockedTargets(player, send)) return;
    for (int i = 0; i < gun.gunConfig->bulletCount; ++i) gun.AutoAimEffectMove(nullptr, astray, false, false);
}

void MainUIEvent::FireDoneRocketLauncher(PlayerController& player, Vec3, Vec3 to, bool freezeBySkin,
                                         bool powerFirstBullet) {
    GunController& gun = *player.gun;
    player.lastAct = LastAction::FireRocketLauncher;
    const auto delay = [](int order) { return static_cast<float>(order) * kSecondsBetweenRockets; };
    const auto send = [&](ZombiePartDetectOnHit&, const Ref<ZombiePartDetectOnHit>& part, int order) {
        if (part)
            gun.RocketLauncherBulletMove(part.Get(), part->Position(), freezeBySkin, powerFirstBullet,
                                         delay(order), -1);
    };
    if (ServeLockedTargets(player, send)) return;
    for (int i = 0; i < gun.gunConfig->bulletCount; ++i)
        gun.RocketLauncherBulletMove(nullptr, to, freezeBySkin, powerFirstBullet, delay(i), i);
}

// ---- Lightning

void MainUIEvent::FireDoneLighting(PlayerController& player, Vec3 from, Vec3 to, GunType gunType,
                                   bool freezeBySkin, bool powerFirstBullet) {
    const GunController& gun = *player.gun;
    player.lastAct = LastAction::FireLighting;
    const Shot shot{player, gunType, from, to, 0, 0, freezeBySkin, powerFirstBullet};
    const Vec3 muzzle = gun.OBFire().Position();
    std::vector<BulletHit> hits = Trace(shot, gun.gunConfig->radiusCast, gun.gunConfig->radiusCast, 1, false);
    std::erase_if(hits, IsSeenThrough);
    if (hits.empty()) DrawBeams(gun, muzzle, from + (to - from).Normalized() * kOpenAirDistance, true);
    for (const BulletHit& hit : hits) {
        if (!hit.hitObject) continue;
        DrawBullet(player, hit.hitPosition, 0, 0);
        if (const auto part = hit.hitObject->Get<ZombiePartDetectOnHit>()) {
            StrikeChain(shot, *part);
        } else if (const auto window = hit.hitObject->Get<ObjWindow>()) {
            window->BrokenFrom(player.Object());
        } else {
            if (const auto gear = hit.hitObject->Get<EquipmentNew>())
                gear->Behit(player, gunType, hit, 0, powerFirstBullet);
            else if (const auto prop = hit.hitObject->Get<ControlDynamicObject>())
                prop->BeHit(hit.hitPosition, gunType);
            DrawBeams(gun, muzzle, hit.hitPosition, true);
        }
    }
}

void MainUIEvent::StrikeChain(const Shot& shot, ZombiePartDetectOnHit& first) {
    GunController& gun = *shot.player.gun;
    const Vec3 direction = (shot.to - shot.from).Normalized();
    const auto links = ZombiePoolManager::Instance()->GetListColliderLightning(
        first, gun.gunConfig->bulletCount, kLongestLink);
    Vec3 origin = gun.OBFire().Position();
    bool isFromMuzzle = true, hasCounted = false;
    for (const Ref<ZombiePartDetectOnHit>& link : links) {
        if (!link) continue;
        DrawBeams(gun, origin, link->Position(), std::exchange(isFromMuzzle, false));
        origin = link->Position();
        if (HitLifelessPart(shot, *link, origin)) continue;
        if (link->part == ZombiePart::NonHit) {
            GuiManager::instance()->ShowDamage(1, DamageType::Block, origin, false, false,
                                               link->zombieBase().Get());
        } else if (!IsOneOf(link->part, {ZombiePart::None, ZombiePart::Pumpkin, ZombiePart::Parasite})) {
            if (!std::exchange(hasCounted, true)) gun.BulletHitZombie();
            link->BeHit(&shot.player, origin, {}, shot.freezeBySkin, "", true, nullptr,
                        shot.powerFirstBullet);
            ZombieEffect& effects = *ZombieEffect::instance();
            if (gun.hasCyberDamage && gun.activeCyberDamage)
                effects.PlayEffectByPart(&shot.player, link->part, *link, gun.IsHowl(), origin, direction,
                                         direction);
            effects.PlayAristocratEffectOnZombie(&shot.player, link.Get(), nullptr, true);
        }
    }
    CheckHitSkillItem(first.Object(), 0, false);
}

// ---- Grenades. One that meets nothing doesn't burst.

void MainUIEvent::FireDoneMiniGrenades(PlayerController& player, Vec3 from, Vec3 to, bool freezeBySkin,
                                       bool powerFirstBullet) {
    const UpgradeWeaponRecord& record = *player.gun->gunConfig;
    player.lastAct = LastAction::FireMGL;
    const Shot shot{player,       GunType::MiniGrenades, from, to,      record.trailSize, 0,
                    freezeBySkin, powerFirstBullet,      true, nullptr, &listZBOBHitted};
    std::vector<BulletHit> hits = Trace(shot, record.radiusCast, record.radiusCast, 1, false);
    std::erase_if(hits, IsSeenThrough);
    if (hits.empty())
        DrawBullet(player, from + (to - from).Normalized() * kOpenAirDistance, record.trailSize, 0);
    for (const BulletHit& hit : hits) {
        if (!hit.hitObject) continue;
        DrawBullet(player, hit.hitPosition, record.trailSize, 0);
        if (const auto part = hit.hitObject->Get<ZombiePartDetectOnHit>()) {
            HitPart(shot, *part, hit);
            if (part) CheckHitSkillItem(part->Object(), 0, false);
        } else if (const auto window = hit.hitObject->Get<ObjWindow>()) {
            window->BrokenFrom(player.Object());
        } else if (const auto gear = hit.hitObject->Get<EquipmentNew>()) {
            gear->Behit(player, shot.gunType, hit, record.trailSize, powerFirstBullet);
        } else if (const auto prop = hit.hitObject->Get<ControlDynamicObject>()) {
            prop->BeHit(hit.hitPosition, shot.gunType);
        }
        player.UseMiniGrenades(hit.hitPosition, freezeBySkin, powerFirstBullet);
    }
}

}  // namespace Orvale
