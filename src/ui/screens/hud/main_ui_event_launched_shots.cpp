// Shots that fly on by themselves: flames, sound waves, laser bolts and saw blades. The HUD launches them.
// When a laser bolt or a saw blade touches something, it calls the HUD again, which then deals out the hits.
// The beam of the lightning gun (BrokenThor) is here, too: it lasts as long as the player fires.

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

// The part of an enemy that a saw cuts here; null if there is none. A slab that an enemy carries before him
// does not stop the saw, which cuts his body instead.
Ref<ZombiePartDetectOnHit> PartForSaw(const engine::SceneObject& struck) {
    const auto gear = struck.Get<EquipmentNew>();
    return gear && gear->IsLiveOf(EquipmentTypeNew::L_Slab)
               ? gear->zombieEquipmentNew->zombieNormalNew->bodyPart
               : struck.Get<ZombiePartDetectOnHit>();
}

}  // namespace

// ---- Flames and sound waves

void MainUIEvent::FireDoneFlame(PlayerController& player, Vec3, Vec3 to, GunType, bool freezeBySkin,
                                bool powerFirstBullet) {
    player.gun->FlameEffectMove(to, freezeBySkin, powerFirstBullet);
}

// The sound wave of the gun SoundBreaker. The card PowerFirstBullet has no effect on it.
void MainUIEvent::FireDoneShockWave(PlayerController& player, Vec3 from, Vec3 to, GunType, bool freezeBySkin,
                                    bool) {
    player.lastAct = LastAction::FireMGL;  // counts as a shot of the grenade launcher
    player.UseSoundBreakerBullet(from, to - from, freezeBySkin);
}

// ---- Lasers

void MainUIEvent::FireDoneMultiRayLaserStart(PlayerController& player, Vec3, Vec3 to, bool freezeBySkin,
                                             bool powerFirstBullet) {
    const UpgradeWeaponRecord& record = *player.gun->gunConfig;
    player.lastAct = LastAction::FireMultiRayLaser;
    // The first ray goes straight ahead. The others form a fan: in turns to one side and to the other, each
    // pair `record.angle` degrees further out.
    player.gun->LaserBulletMove(to, freezeBySkin, powerFirstBullet, /*degreesAside=*/0);
    for (int ray = 2; ray <= record.bulletCount; ++ray) {
        const float degrees = static_cast<float>(ray / 2) * record.angle;
        player.gun->LaserBulletMove(to, freezeBySkin, powerFirstBullet, ray % 2 == 0 ? degrees : -degrees);
    }
}

bool MainUIEvent::FireDoneMultiRayLaserEnd(PlayerController& player, Vec3 from, Vec3 to, GunType gunType,
                                           bool freezeBySkin, bool powerFirstBullet) {
    const UpgradeWeaponRecord& record = *player.gun->gunConfig;
    const Shot shot{player, gunType, from, to, record.trailSize, /*order=*/0, freezeBySkin, powerFirstBullet};
    const auto hits =
        Trace(shot, record.radiusCast, record.radiusCast, player.gun->PenetrationNow(), record.armorPiercing);
    for (const BulletHit& hit : hits) {
        if (!hit.hitObject) continue;  // an earlier hit has destroyed this object
        if (const auto part = hit.hitObject->Get<ZombiePartDetectOnHit>(); part && part->IsEnabled())
            HitPart(shot, *part, hit);
        else
            BulletFreeHit(player, hit, gunType, record.trailSize, Distance(from, to), /*order=*/0);
        // BulletFreeHit only shows a hit on gear. The damage follows here: CheatManager gives that of the
        // gun, unless the developers have changed it.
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
    const Shot shot{player, gunType, from, to, record.trailSize, /*order=*/0, freezeBySkin, powerFirstBullet};
    const auto hits =
        Trace(shot, record.radiusCast, record.radiusCast, player.gun->PenetrationNow(), record.armorPiercing);
    for (const BulletHit& hit : hits) {
        if (!hit.hitObject) continue;
        if (const auto part = PartForSaw(*hit.hitObject)) {
            HitPart(shot, *part, hit);
            if (!firstHitZB) firstHitZB = part->zombieBase();
            partHit = part;
        } else {
            // This only shows a hit on gear. SawBullet, the saw blade, does the damage.
            BulletFreeHit(player, hit, gunType, record.trailSize, Distance(from, to), /*order=*/0);
        }
    }
    return !hits.empty();
}

// ---- The beam of the lightning gun

// The place where a beam begins, the second argument, is ignored: the beam begins at the muzzle.
void MainUIEvent::FireDoneBrokenThor(PlayerController& player, Vec3, bool freezeBySkin,
                                     bool powerFirstBullet) {
    const auto& thor = player.gun->brokenThor;
    if (thor && !thor->IsOverHeat()) thor->FireDone(freezeBySkin, powerFirstBullet);
}

// Looks along the beam, and hits the first thing there. The beam is a straight line, or while the player
// bends it a chain of short lines.
void MainUIEvent::FireDoneBrokenThorExe(PlayerController& player, Vec3 from, Vec3 to, bool freezeBySkin,
                                        bool powerFirstBullet) {
    // These are for a beam that meets nothing: the length of a straight beam, and the least length of the
    // last line of a bent beam.
    constexpr float kStraightReach = 40, kShortestEnd = 3;  // metres
    GunController& gun = *player.gun;
    BrokenThorController& thor = *gun.brokenThor;
    const float radius = gun.gunConfig->radiusCast;
    player.lastAct = LastAction::BrokenThor;
    const auto lineOf = [&](Vec3 start, Vec3 end) {
        return Shot{player,          GunType::BrokenThor, start,        end,
                    /*trailSize=*/0, /*order=*/0,         freezeBySkin, powerFirstBullet};
    };
    const auto findHits = [&](const Shot& line) {
        // Trace counts hits for quests and the result. This search happens in every frame, so it must not
        // count: each ray counts when it strikes.
        const ZombieTally::Uncounted search;
        return Trace(line, radius, radius, /*limit=*/1, /*isArmorPiercing=*/false);
    };
    if (thor.IsStraight) {
        const Shot line = lineOf(from, to);
        const auto hits = findHits(line);
        if (!hits.empty()) return ResolveBeam(line, hits);
        return EndBeam(gun, gun.OBFire().Position(), player.Object().Forward(), kStraightReach);
    }
    std::vector<Vec3>& path = thor.CalculateSlidePath();
    for (std::size_t i = 1; i < path.size(); ++i) {
        const Shot line = lineOf(path[i - 1], path[i]);
        const auto hits = findHits(line);
        if (hits.empty()) continue;
        path.resize(i + 1);  // the beam is drawn along `path`, and ends at the hit
        path.back() = hits.front().hitPosition;
        return ResolveBeam(line, hits);
    }
    const Vec3 lastCorner = path[path.size() - 2], lastLine = path.back() - lastCorner;
    EndBeam(gun, lastCorner, lastLine, std::max(lastLine.Length(), kShortestEnd));
}

// A wall within `length` metres throws the beam back. Otherwise the beam ends in the air.
void MainUIEvent::EndBeam(GunController& gun, Vec3 from, Vec3 way, float length) {
    if (const auto wall = engine::Physics::Raycast(from, way, length, DDefine::WallLayerMask))
        gun.UpdateBrokenThorReflect(wall->point, wall->normal);
    else
        gun.UpdateBrokenThorStraight(from + way.Normalized() * length, /*hitPart=*/nullptr,
                                     /*freezeBySkin=*/false, /*powerFirstBullet=*/false);
}

// The beam ends at the first body among `hits`. Without a body, the first thing throws the beam back.
//
// Of the gear, windows and props before the body, only the first is hit. The loop hits it again for each
// further one, but TakeStrikeOnThings lets gear and props be hurt only once in each interval of the gun.
void MainUIEvent::ResolveBeam(const Shot& shot, const std::vector<BulletHit>& hits) {
    GunController& gun = *shot.player.gun;
    const BulletHit first = hits.front();
    for (const BulletHit& hit : hits) {
        if (const auto part = hit.hitObject ? hit.hitObject->Get<ZombiePartDetectOnHit>() : nullptr)
            return StrikeByBeam(shot, *part, first.hitPosition);
        const auto gear = first.hitObject ? first.hitObject->Get<EquipmentNew>() : nullptr;
        if (gear && gun.brokenThor->TakeStrikeOnThings()) {
            for (int ray = 0; ray < gun.brokenThor->NumOfRay() && first.hitObject; ++ray)
                gear->Behit(shot.player, shot.gunType, first, /*trailSize=*/0, shot.powerFirstBullet);
        } else if (const auto window = first.hitObject ? first.hitObject->Get<ObjWindow>() : nullptr) {
            window->BrokenFrom(shot.player.Object());
        } else if (const auto prop = first.hitObject ? first.hitObject->Get<ControlDynamicObject>() : nullptr;
                   prop && gun.brokenThor->TakeStrikeOnThings()) {
            prop->BeHit(first.hitPosition, shot.gunType);
        }
    }
    gun.UpdateBrokenThorReflect(first.hitPosition, first.normal);
}

// The rays of the gun hurt the enemy themselves, in BrokenThorController. This function ends the beam at the
// part, and hits stones and props, which the rays don't hurt.
void MainUIEvent::StrikeByBeam(const Shot& shot, ZombiePartDetectOnHit& part, Vec3 firstPoint) {
    GunController& gun = *shot.player.gun;
    const Vec3 direction = (shot.to - shot.from).Normalized();
    // The point of the beam's line that is nearest to the middle of the part.
    const Vec3 pointBesidePart = shot.from + direction * Dot(direction, part.Position() - shot.from);
    gun.UpdateBrokenThorStraight(pointBesidePart, &part, shot.freezeBySkin, shot.powerFirstBullet);
    frameDrawBullet = engine::Time::Frame() + 1;  // trails that are queued already wait for the next frame
    if (!gun.brokenThor->TakeStrikeOnThings()) return;

    if (part.part == ZombiePart::Stone) {
        DamageType type = DamageType::Normal;
        const double damage = gun.GetDamage(type) * gun.brokenThor->NumOfRay();
        if (const auto thrown = part.Object().GetAbove<OBThrowByZombie>())
            thrown->Behit(/*pointHitFast=*/{}, damage, type, /*target=*/nullptr, shot.powerFirstBullet);
    } else if (part.part == ZombiePart::Enviroment) {
        if (const auto prop = part.Get<ControlDynamicObject>()) prop->BeHit(/*point=*/{}, GunType::Lightning);
        // Only tells things such as eggs that they are hit.
        CheckHitSkillItem(part.Object(), /*damage=*/0, /*powerFirstBullet=*/false);
    } else if (!IsOneOf(part.part,
                        {ZombiePart::None, ZombiePart::NonHit, ZombiePart::Pumpkin, ZombiePart::Parasite})) {
        gun.BulletHitZombie();  // counts a hit for the skill Cybernetik
        ZombieEffect::instance()->PlayAristocratEffectOnZombie(&shot.player, &part, /*zombie=*/nullptr,
                                                               /*removeRecord=*/true);
        const auto zombie = part.zombieBase();
        if (zombie && !zombie->isDead() && zombie->isImmune())
            ShowProtectedHit(&zombie->Object(), firstPoint);
    }
}

}  // namespace Orvale
