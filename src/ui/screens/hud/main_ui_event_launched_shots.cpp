// The shots that go on by themselves: bolts, saws, puffs and the beam of the lightning gun. The HUD sends
// them out, and resolves what they touch later.

#include "ui/screens/hud/main_ui_event.h"

#include "battle/gun_hits.h"
#include "battle/props/obj_window.h"
#include "battle/scenery/control_dynamic_object.h"
#include "core/is_one_of.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "game/helpers/d_define.h"
#include "guns/broken_thor/broken_thor_controller.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "terms/damage_type.h"
#include "terms/equipment_type_new.h"
#include "zombies/gear/equipment_new.h"
#include "zombies/gear/zombie_equipment_new.h"
#include "zombies/ob_throw_by_zombie.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_effect.h"
#include "zombies/zombie_normal_new.h"
#include "zombies/zombie_tally.h"

namespace Orvale {

using engine::Ref, engine::Vec3;

namespace {

// What a saw cuts there. It finds its way behind a slab.
Ref<ZombiePartDetectOnHit> PartForSaw(const engine::SceneObject& struck) {
    const auto gear = struck.Get<EquipmentNew>();
    return gear && gear->IsLiveOf(EquipmentTypeNew::L_Slab)
               ? gear->zombieEquipmentNew->zombieNormalNew->bodyPart
               : struck.Get<ZombiePartDetectOnHit>();
}

}  // namespace

// ---- Fire and sound

void MainUIEvent::FireDoneFlame(PlayerController& player, Vec3, Vec3 to, GunType, bool freezeBySkin,
                                bool powerFirstBullet) {
    player.gun->FlameEffectMove(to, freezeBySkin, powerFirstBullet);
}

void MainUIEvent::FireDoneShockWave(PlayerController& player, Vec3 from, Vec3 to, GunType, bool freezeBySkin,
                                    bool) {
    player.lastAct = LastAction::FireMGL;
    player.UseSoundBreakerBullet(from, to - from, freezeBySkin);
}

// ---- Lasers

void MainUIEvent::FireDoneMultiRayLaserStart(PlayerController& player, Vec3, Vec3 to, bool freezeBySkin,
                                             bool powerFirstBullet) {
    const UpgradeWeaponRecord& record = *player.gun->gunConfig;
    player.lastAct = LastAction::FireMultiRayLaser;
    player.gun->LaserBulletMove(to, freezeBySkin, powerFirstBullet, 0);
    for (int ray = 2; ray <= record.bulletCount; ++ray) {
        const float degrees = static_cast<float>(ray / 2) * record.angle;
        player.gun->LaserBulletMove(to, freezeBySkin, powerFirstBullet, ray % 2 == 0 ? degrees : -degrees);
    }
}

bool MainUIEvent::FireDoneMultiRayLaserEnd(PlayerController& player, Vec3 from, Vec3 to, GunType gunType,
                                           bool freezeBySkin, bool powerFirstBullet) {
    const UpgradeWeaponRecord& record = *player.gun->gunConfig;
    const Shot shot{player, gunType, from, to, record.trailSize, 0, freezeBySkin, powerFirstBullet};
    const auto hits =
        Trace(shot, record.radiusCast, record.radiusCast, player.gun->PenetrationNow(), record.armorPiercing);
    for (const BulletHit& hit : hits) {
        if (!hit.hitObject) continue;  // an earlier hit has destroyed it
        if (const auto part = hit.hitObject->Get<ZombiePartDetectOnHit>(); part && part->IsEnabled())
            HitPart(shot, *part, hit);
        else
            BulletFreeHit(player, hit, gunType, record.trailSize, Distance(from, to), 0);
        if (hit.hitObject)
            CheckHitSkillItem(*hit.hitObject, CheatManager::Instance()->GetDamage(player), powerFirstBullet);
    }
    return !hits.empty();
}

// ---- Saws

void MainUIEvent::FireDoneChainSawStart(PlayerController& player, Vec3 from, Vec3 to, bool freezeBySkin,
                                        bool powerFirstBullet) {
    player.lastAct = LastAction::ChainSaw;
    player.gun->SawMove(from, to, freezeBySkin, powerFirstBullet);
}

bool MainUIEvent::FireDoneChainSawEnd(PlayerController& player, Vec3 from, Vec3 to, GunType gunType,
                                      bool freezeBySkin, bool powerFirstBullet, Ref<ZombieBase>& firstHitZB,
                                      Ref<ZombiePartDetectOnHit>& partHit) {
    const UpgradeWeaponRecord& record = *player.gun->gunConfig;
    const Shot shot{player, gunType, from, to, record.trailSize, 0, freezeBySkin, powerFirstBullet};
    const auto hits =
        Trace(shot, record.radiusCast, record.radiusCast, player.gun->PenetrationNow(), record.armorPiercing);
    for (const BulletHit& hit : hits) {
        if (!hit.hitObject) continue;
        if (const auto part = PartForSaw(*hit.hitObject)) {
            HitPart(shot, *part, hit);
            if (!firstHitZB) firstHitZB = part->zombieBase();
            partHit = part;
        } else {
            BulletFreeHit(player, hit, gunType, record.trailSize, Distance(from, to), 0);
        }
    }
    return !hits.empty();
}

// ---- The beam

void MainUIEvent::FireDoneBrokenThor(PlayerController& player, Vec3, bool freezeBySkin,
                                     bool powerFirstBullet) {
    const auto& thor = player.gun->brokenThor;
    if (thor && !thor->IsOverHeat()) thor->FireDone(freezeBySkin, powerFirstBullet);
}

void MainUIEvent::FireDoneBrokenThorExe(PlayerController& player, Vec3 from, Vec3 to, bool freezeBySkin,
                                        bool powerFirstBullet) {
    constexpr float kStraightReach = 40, kShortestEnd = 3;  // metres
    GunController& gun = *player.gun;
    BrokenThorController& thor = *gun.brokenThor;
    const float radius = gun.gunConfig->radiusCast;
    player.lastAct = LastAction::BrokenThor;
    const auto lineOf = [&](Vec3 start, Vec3 end) {
        return Shot{player, GunType::BrokenThor, start, end, 0, 0, freezeBySkin, powerFirstBullet};
    };
    const auto look = [&](const Shot& line) {  // its rays count when they strike
        const ZombieTally::Uncounted search;
        return Trace(line, radius, radius, 1, false);
    };
    if (thor.IsStraight) {
        const Shot line = lineOf(from, to);
        const auto hits = look(line);
        return hits.empty() ? EndBeam(gun, gun.OBFire().Position(), player.Object().Forward(), kStraightReach)
                            : ResolveBeam(line, hits);
    }
    std::vector<Vec3>& path = thor.CalculateSlidePath();
    for (std::size_t i = 1; i < path.size(); ++i) {
        const Shot line = lineOf(path[i - 1], path[i]);
        const auto hits = look(line);
        if (hits.empty()) continue;
        path.resize(i + 1);
        path.back() = hits.front().hitPosition;
        return ResolveBeam(line, hits);
    }
    const Vec3 last = path[path.size() - 2], way = path.back() - last;
    EndBeam(gun, last, way, std::max(way.Length(), kShortestEnd));
}

void MainUIEvent::EndBeam(GunController& gun, Vec3 from, Vec3 way, float length) {
    if (const auto wall = engine::Physics::Raycast(from, way, length, DDefine::WallLayerMask))
        gun.UpdateBrokenThorReflect(wall->point, wall->normal);
    else
        gun.UpdateBrokenThorStraight(from + way.Normalized() * length, nullptr, false, false);
}

// Gear and panes before a body take the beam too: what the beam meets first is struck once for each of them.
void MainUIEvent::ResolveBeam(const Shot& shot, const std::vector<BulletHit>& hits) {
    GunController& gun = *shot.player.gun;
    const BulletHit first = hits.front();
    for (const BulletHit& hit : hits) {
        if (const auto part = hit.hitObject ? hit.hitObject->Get<ZombiePartDetectOnHit>() : nullptr)
            return StrikeByBeam(shot, *part, first.hitPosition);
        const auto gear = first.hitObject ? first.hitObject->Get<EquipmentNew>() : nullptr;
        if (gear && gun.brokenThor->TakeStrikeOnThings()) {
            for (int ray = 0; ray < gun.brokenThor->NumOfRay() && first.hitObject; ++ray)
                gear->Behit(shot.player, shot.gunType, first, 0, shot.powerFirstBullet);
        } else if (const auto window = first.hitObject ? first.hitObject->Get<ObjWindow>() : nullptr) {
            window->BrokenFrom(shot.player.Object());
        } else if (const auto prop = first.hitObject ? first.hitObject->Get<ControlDynamicObject>() : nullptr;
                   prop && gun.brokenThor->TakeStrikeOnThings()) {
            prop->BeHit(first.hitPosition, shot.gunType);
        }
    }
    gun.UpdateBrokenThorReflect(first.hitPosition, first.normal);
}

void MainUIEvent::StrikeByBeam(const Shot& shot, ZombiePartDetectOnHit& part, Vec3 firstPoint) {
    GunController& gun = *shot.player.gun;
    const Vec3 way = (shot.to - shot.from).Normalized(), point = part.Position();
    gun.UpdateBrokenThorStraight(shot.from + way * Dot(way, point - shot.from), &part, shot.freezeBySkin,
                                 shot.powerFirstBullet);
    frameDrawBullet = engine::Time::Frame() + 1;
    if (!gun.brokenThor->TakeStrikeOnThings()) return;

    if (part.part == ZombiePart::Stone) {
        DamageType type = DamageType::Normal;
        const double damage = gun.GetDamage(type) * gun.brokenThor->NumOfRay();
        if (const auto thrown = part.Object().GetAbove<OBThrowByZombie>())
            thrown->Behit({}, damage, type, nullptr, shot.powerFirstBullet);
    } else if (part.part == ZombiePart::Enviroment) {
        if (const auto prop = part.Get<ControlDynamicObject>()) prop->BeHit({}, GunType::Lightning);
        CheckHitSkillItem(part.Object(), 0, false);
    } else if (!IsOneOf(part.part,
                        {ZombiePart::None, ZombiePart::NonHit, ZombiePart::Pumpkin, ZombiePart::Parasite})) {
        gun.BulletHitZombie();
        ZombieEffect::instance()->PlayAristocratEffectOnZombie(&shot.player, &part, nullptr, true);
        const auto zombie = part.zombieBase();
        if (zombie && !zombie->isDead() && zombie->isImmune())
            ShowProtectedHit(&zombie->Object(), firstPoint);
    }
}

}  // namespace Orvale
