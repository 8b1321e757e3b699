// What happens when a shot leaves a gun:
// 1. FireDoneEvent picks the line of the shot, at random within the gun's spread.
// 2. ResolveByGun calls the function for the type of gun. Those for plain bullets and pellets are here.
// 3. Trace finds what lies on the line. What a hit does is in main_ui_event_hits.cpp.
#include <numbers>

#include "battle/battle_statistics.h"
#include "battle/gameplay.h"
#include "battle/gun_hits.h"
#include "core/is_one_of.h"
#include "debug/bot/player_auto_play.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/core/per_run.h"
#include "engine/core/random.h"
#include "game/d_system.h"
#include "game/time_scale_manager.h"
#include "guns/card_equipment_behavior.h"
#include "guns/gun_base.h"
#include "guns/gun_buffs.h"
#include "guns/gun_controller.h"
#include "guns/gun_util.h"
#include "meta/quests/daily_quest_manager.h"
#include "player/auto_aim_manager.h"
#include "player/player_controller.h"
#include "terms/damage_type.h"
#include "terms/e_popup.h"
#include "terms/quest_type.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_tally.h"

namespace Orvale {

using engine::Random, engine::Vec3;

namespace {

// Metres. A gun's spread says how far a shot goes aside at this distance. The trail of a miss ends there.
constexpr float kAimDistance = 100;
constexpr float kDroneCastRadius = 0.2f;  // how thick a drone's bullet is, in metres
// The shot of a drone with a shotgun: five pellets, up to 7 degrees aside. Each hits one enemy, and gear
// stops it.
constexpr int DRONE_SHOTGUN_BULLET = 5, DRONE_SHOTGUN_PENETRATE_LIMIT = 1;
constexpr float DRONE_SHOTGUN_ANGLE = 7, DRONE_SHOTGUN_CAST_RADIUS = 0.2f, DRONE_SHOTGUN_TRAIL_SIZE = 0.06f;
constexpr bool DRONE_SHOTGUN_PIERCING = false;

// See MainUIEvent::hitSource and other_damage.
engine::PerRun<engine::Ref<engine::SceneObject>> dronesMuzzle;
engine::PerRun<double> dronesDamage;

// The radius at `to` of a cone that begins at `from`. `degrees` is the angle from its axis to its side.
float ConeRadius(Vec3 from, Vec3 to, float degrees) {
    return Distance(from, to) * std::tan(degrees * std::numbers::pi_v<float> / 180);
}

float RandomAngle() { return Random::Range(0.0f, 2 * std::numbers::pi_v<float>); }  // in radians

// Whether the bot's next shot hits. Of each hundred shots, exactly the share `AccuracyRatio` hits, in random
// order.
bool DrawBotsHit(CheatManager& cheats) {
    std::vector<bool>& comingShots = cheats.AccuracyList;
    if (comingShots.empty()) {
        const int hits = static_cast<int>(cheats.AccuracyRatio * 100);
        for (int i = 0; i < 100; ++i) comingShots.push_back(i < hits);
        for (int i = 99; i > 0; --i)  // shuffles the list
            std::vector<bool>::swap(comingShots[i], comingShots[cheats.RandomNext(0, i + 1)]);
    }
    const bool isHit = comingShots.front();
    comingShots.erase(comingShots.begin());
    return isHit;
}

// Returns whether a bullet has hit a part of an enemy. Only plain bullets and guns with a class of their own
// (GunBase) report this. For all other types the result is false.
bool ResolveByGun(MainUIEvent& hud, PlayerController& player, Vec3 from, Vec3 to, Vec3 beamOffset,
                  bool freezeBySkin, bool powerFirstBullet) {
    GunController& gun = *player.gun;
    const GunType type = gun.CurrentGunType();
    bool hasHit = false;
    switch (type) {
        case GunType::ShotGun:
            hud.FireDoneShotgun(player, from, to, freezeBySkin, powerFirstBullet);
            gun.FireDoneEnd();  // counts all pellets as one hit for the skill Cybernetik
            break;
        case GunType::AutoAim:
            hud.FireDoneAutoAim(player, from, to, freezeBySkin, powerFirstBullet);
            break;
        case GunType::RocketLauncher:
            hud.FireDoneRocketLauncher(player, from, to, freezeBySkin, powerFirstBullet);
            break;
        case GunType::Lightning:
            hud.FireDoneLighting(player, from, to, type, freezeBySkin, powerFirstBullet);
            break;
        case GunType::MiniGrenades:
            hud.FireDoneMiniGrenades(player, from, to, freezeBySkin, powerFirstBullet);
            break;
        case GunType::Blaster:
            hud.FireDoneBlaster(player, from, to, type, freezeBySkin, powerFirstBullet);
            break;
        case GunType::Flame:
            hud.FireDoneFlame(player, from, to, type, freezeBySkin, powerFirstBullet);
            break;
        case GunType::ShockWave:
            hud.FireDoneShockWave(player, from, to, type, freezeBySkin, powerFirstBullet);
            break;
        case GunType::MultiRayLaser:
            hud.FireDoneMultiRayLaserStart(player, from, to, freezeBySkin, powerFirstBullet);
            break;
        case GunType::ChainSaw:
            hud.FireDoneChainSawStart(player, from, to, freezeBySkin, powerFirstBullet);
            break;
        case GunType::BrokenThor:
            hud.FireDoneBrokenThor(player, beamOffset, freezeBySkin, powerFirstBullet);
            break;
        default:
            // `CurrentGun` is the gun's own class, if it has one. IsMainWeapon: the player holds this gun.
            if (gun.CurrentGun && gun.CurrentGun->IsMainWeapon())
                gun.CurrentGun->Fire(from, to, hasHit, type, freezeBySkin, powerFirstBullet);
            else
                hud.FireDoneNormal(player, from, to, hasHit, type, freezeBySkin, powerFirstBullet);
    }
    return hasHit;
}

}  // namespace

engine::Ref<engine::SceneObject>& MainUIEvent::hitSource() { return *dronesMuzzle; }
double& MainUIEvent::other_damage() { return *dronesDamage; }

// ---- The player's shot

// The gun calls this in the frame after the shot has begun.
void MainUIEvent::FireDoneEvent(PlayerController& player) {
    GunController& gun = *player.gun;
    Gameplay& director = *Gameplay::instance();
    const GunType gunType = gun.CurrentGunType();
    // The kills and headshots of one shot are counted two frames later. These two types of guns have
    // projectiles that are still flying then, and count their kills themselves.
    if (gunType != GunType::ShockWave && gunType != GunType::Blaster) {
        countFrameCheckShot = engine::Time::Frame() + 2;
        director.CountZBDeadAtOneShot = 0;
        director.CountZBHeadShotAtOneShot = 0;
    }
    const bool powerFirstBullet = player.cardEquipment->BeginPowerFirstBullet();
    gun.SetTT();  // notes the time
    // The result screen shows which share of the bullets has hit. A shot of these three types counts as one
    // bullet, whatever `bulletCount` is: lightning leaps from enemy to enemy, the pellets of a bee belong
    // together, and most rays of a fan can't meet the target. The beam of BrokenThor counts each of its
    // strikes itself.
    const bool countsAsOneBullet =
        IsOneOf(gunType, {GunType::Lightning, GunType::Bee, GunType::MultiRayLaser});
    if (gunType != GunType::BrokenThor) CountShot(gun, countsAsOneBullet ? 1 : gun.gunConfig->bulletCount);

    // GetAnimInfo turns the direction, which is relative to the player's view, into a line in the world.
    Vec3 from, direction, beamOffset;
    DUtil::GetAnimInfo(player, Vec3(DrawSpread(gun, gunType), kAimDistance).Normalized(), from, direction,
                       beamOffset);
    // `lenghtTest`: how many metres shots reach.
    const Vec3 to = from + direction * player.autoAimManager->lenghtTest;
    gun.lastTargetPoint = to;

    // This would remove a factor "Sights" on the fire rate. No gun has such a factor, and `lastfirerate` is
    // always 0, so this line never has an effect.
    if (player.IsMain() && gun.lastFirerate == lastfirerate) GunBuffs::SetInterval(gun, "Sights", 1);
    listZBOBHitted.clear();
    listPlayEff.clear();
    ZombiePoolManager::Instance()->ZombieHearShot();
    // The skill "SN" gives each shot an element, such as ice. IsRelatingToMain: only for the user's own
    // player and his hologram.
    if (player.IsRelatingToMain() && gun.ActiveSNSkill())
        ShotPopupByDamageType(DamageType::SNSkill, ePopup::None);
    // `iceBulletPercent` is from 0 to 1. Guns that do more damage to frozen enemies always freeze them.
    const bool freezeBySkin = gun.iceBulletPercent * 100 > static_cast<float>(Random::Range(0, 100)) ||
                              gun.HasBoostDamageOnFreezedZombie();
    // A shot widens the spread of the next one. Guns that aim by themselves need no accuracy.
    if (gunType != GunType::AutoAim && gunType != GunType::RocketLauncher) gun.DescreaseAccuracy();

    const bool hasHit = ResolveByGun(*this, player, from, to, beamOffset, freezeBySkin, powerFirstBullet);
    gun.BulletBurstEffect(to);   // some skins have an effect in place of the muzzle flash
    gun.BubbleBulletActive(to);  // the beer skill of some skins
    gun.CheckAvailableSkills();  // decides whether the next hit sets off the skill Trapper
    if (hasHit) ++director.numberOfShootedAmmoOnZombie;  // nothing reads this and the next field
    director.IsShoted = true;
}

void MainUIEvent::CountShot(const GunController& gun, int bullets) {
    constexpr float kLongestGap = 2;  // seconds between two shots in which the player counts as still firing
    dam += gun.damage;
    ++*BattleStatistics::shotCount;
    *BattleStatistics::shotBulletCount += bullets;
    const float now = TimeScaleManager::ScaledTime();
    const float gap = now - lasttimedealdamage;
    lasttimedealdamage = now;
    if (gap < kLongestGap) *BattleStatistics::timeDealDamage += gap;

    // Nothing reads these two yet: which guns the player has fired, and how often.
    Gameplay& director = *Gameplay::instance();
    if (!IsOneOf(gun.gunID, director.listGunFireInBattle)) director.listGunFireInBattle.push_back(gun.gunID);
    ++director.numberOfShootedAmmo;
}

// How far the shot goes aside at `kAimDistance`: a random point in the circle of the gun's spread. A quick
// second shot can't be more accurate than the first, except with the Vulcan. Only the user's own player has
// this rule, and not his hologram or his allies.
engine::Vec2 MainUIEvent::DrawSpread(const GunController& gun, GunType gunType) {
    const bool isMain = gun.playerController->IsMain();
    const float leastRadius = isMain && gunType != GunType::Vulcan ? minRandRadius : 0;
    const float radius = Random::Range(leastRadius, gun.curRadius);
    const float angle = RandomAngle();
    if (isMain) {
        minRandRadius = radius;
        // Within a tenth of a second the limit for the next shot goes back to 0.
        tweenerMin.Kill();
        tweenerMin = engine::Tween::Run(*this, 0.1f, [this, radius](float t) {
                         minRandRadius = radius * (1 - t);
                     }).Ease(engine::Ease::Linear);
    }
    const bool goesStraight = gunType == GunType::BrokenThor || gunType == GunType::Blaster;
    cacheRandomAimPos = engine::Vec2{std::sin(angle), std::cos(angle)} * (goesStraight ? 0 : radius);
    return cacheRandomAimPos;
}

void MainUIEvent::FireDoneBlaster(PlayerController& player, Vec3 from, Vec3 to, GunType, bool freezeBySkin,
                                  bool powerFirstBullet) {
    player.gun->BlasterFireDone(from, to, freezeBySkin, powerFirstBullet);
}

// ---- Bullets

void MainUIEvent::FireDoneNormal(PlayerController& player, Vec3 from, Vec3 to, bool& isHitFastCollider,
                                 GunType gunType, bool freezeBySkin, bool powerFirstBullet, bool fromGun,
                                 IDealDamage* dameDealer) {
    const UpgradeWeaponRecord& record = *player.gun->gunConfig;
    Shot shot{player,       gunType,          from,    to,         record.trailSize, bulletindex,
              freezeBySkin, powerFirstBullet, fromGun, dameDealer, &listZBOBHitted};
    if (!AimForBot(shot)) return;
    player.lastAct = LastAction::FireNormal;  // enemies react differently to some kinds of shots
    const float radius = fromGun ? record.radiusCast : kDroneCastRadius;
    const std::vector<BulletHit> hits =
        Trace(shot, radius, radius, player.gun->PenetrationNow(), record.armorPiercing);
    isHitFastCollider = false;
    // The smoke of the heavy rifle (McMilanCS5) is always as long as that of a miss, so it goes on behind the
    // enemy. If this frame has another bullet already, the trail of a miss replaces the first trail.
    if (hits.empty() || player.gun->Is(GUNID::McMilanCS5)) DrawMiss(shot, /*order=*/0);
    for (const BulletHit& hit : hits) {
        if (!hit.hitObject) continue;  // an earlier hit has destroyed this object
        if (const auto part = hit.hitObject->Get<ZombiePartDetectOnHit>()) {
            isHitFastCollider = true;
            // The developers' bot needs to know about headshots while the damage is worked out.
            CheatManager::instance()->IsHeadshot = part->part == ZombiePart::Head;
            const bool hasKilled = HitPart(shot, *part, hit);
            CheatManager::instance()->IsHeadshot = false;
            if (fromGun) ShowMarkers(*player.gun, hasKilled);
        } else {
            HitOther(shot, hit);
        }
        // This call is for eggs, crystals and the like. Gear has taken its damage in HitOther, so it gets 0
        // here.
        if (hit.hitObject) CheckHitSkillItem(*hit.hitObject, /*damage=*/0, /*powerFirstBullet=*/false);
    }
    ++bulletindex;
}

// For the balance of the game, the developers can let a bot play that hits with a fixed probability. Its hits
// then go straight to the target, and its misses hit nothing. Shots at bosses and at thrown stones are left
// as they are.
bool MainUIEvent::AimForBot(Shot& shot) const {
    CheatManager& cheats = *CheatManager::instance();
    if (!cheats.UseLogicAccuracyForAuto(&shot.player)) return true;
    const PlayerAutoPlay& bot = DSystem::instance()->autoPlay();
    if (!bot.CurrentTarget() || bot.CurrentTarget()->IsBoss() || (bot.stone && bot.stone->IsActive()))
        return true;
    if (!DrawBotsHit(cheats)) return false;
    if (const auto point = bot.AimPoint())
        shot.to = shot.from + (*point - shot.from).Normalized() * shot.player.autoAimManager->lenghtTest;
    return true;
}

std::vector<BulletHit> MainUIEvent::Trace(const Shot& shot, float castRadius, float partRadius, int limit,
                                          bool isArmorPiercing) {
    DUtil::PhysicsHits alongLine;
    std::vector<BulletHit> hits;
    DUtil::GetZombieColForGun(shot.from, shot.to, castRadius, alongLine);
    DUtil::GetZombiePartColForGun(shot.from, shot.to, alongLine, partRadius, limit, isArmorPiercing, hits);
    return hits;
}

// Draws the trail of a shot that has hit nothing.
void MainUIEvent::DrawMiss(const Shot& shot, int order) {
    if (shot.powerFirstBullet) return;
    DrawBullet(shot.player, shot.from + (shot.to - shot.from).Normalized() * kAimDistance, shot.trailSize,
               order);
}

// ---- Pellets. Each has a line and a trail of its own, and several pellets can hit the same enemy.

Vec3 MainUIEvent::RandomPoint2(Vec3 from, Vec3 to, float degrees) {
    return to + Random::InsideUnitSphere() * ConeRadius(from, to, degrees);
}

Vec3 MainUIEvent::RandomPoint(Vec3 from, Vec3 to, float degrees) {
    const float radius = Random::Range(0.0f, ConeRadius(from, to, degrees));
    const float angle = RandomAngle();
    const float aside = std::cos(angle);
    // The disc always stands upright between the x and the z axis, and does not turn with the shot.
    return to + Vec3{aside, std::sin(angle), aside} * radius;
}

void MainUIEvent::FireDoneShotgun(PlayerController& player, Vec3 from, Vec3 to, bool freezeBySkin,
                                  bool powerFirstBullet) {
    const UpgradeWeaponRecord& record = *player.gun->gunConfig;
    player.lastAct = LastAction::FireShotGun;
    for (int pellet = 0; pellet < record.bulletCount; ++pellet) {
        listPlayEff.clear();  // for hit effects, each pellet is a shot of its own
        const Vec3 end = RandomPoint2(from, to, record.angle);
        const Shot shot{player,           GunType::ShotGun, from,         end,
                        record.trailSize, pellet,           freezeBySkin, powerFirstBullet};
        const std::vector<BulletHit> hits = Trace(shot, /*castRadius=*/0, record.radiusCast,
                                                  player.gun->PenetrationNow(), record.armorPiercing);
        if (hits.empty()) DrawMiss(shot, pellet);
        for (const BulletHit& hit : hits) {
            if (!hit.hitObject) continue;
            if (const auto part = hit.hitObject->Get<ZombiePartDetectOnHit>()) {
                HitPart(shot, *part, hit);
                player.gun->hasHitZombie = true;  // for FireDoneEnd, which counts the shot
            } else {
                HitOther(shot, hit);
            }
            if (hit.hitObject) CheckHitSkillItem(*hit.hitObject, /*damage=*/0, /*powerFirstBullet=*/false);
        }
    }
}

// ---- The shots of drones

void MainUIEvent::FireDoneEventByOther(PlayerController& player, const engine::SceneObject& tOther, Vec3 pos,
                                       double dmg, GunType shotType, IDealDamage* dameDealer) {
    // Drones only shoot while a battle runs or is paused (GAME_STATE_IGM).
    const GameState state = DSystem::instance()->gameCurState;
    if (state != GameState::GAME_STATE_ACTION_PHRASE && state != GameState::GAME_STATE_IGM) return;
    const ZombieTally::Uncounted notThePlayersShot;  // for quests and the result, a drone's hits don't count
    other_damage() = dmg;
    listZBOBHitted.clear();
    listPlayEff.clear();
    bool hasHit = false;
    if (shotType == GunType::ShotGun)
        DroneFireDoneShotgun(player, tOther.Position(), pos, dameDealer);
    else
        FireDoneNormal(player, tOther.Position(), pos, hasHit, GunType::Normal, /*freezeBySkin=*/false,
                       /*powerFirstBullet=*/false, /*fromGun=*/false, dameDealer);
    if (hasHit) ++Gameplay::instance()->numberOfShootedAmmoOnZombie;
    Gameplay::instance()->IsShoted = true;
}

void MainUIEvent::DroneFireDoneShotgun(PlayerController& player, Vec3 from, Vec3 to,
                                       IDealDamage* dameDealer) {
    for (int pellet = 0; pellet < DRONE_SHOTGUN_BULLET; ++pellet) {
        listPlayEff.clear();
        const Shot shot{.player = player,
                        .gunType = GunType::ShotGun,
                        .from = from,
                        .to = RandomPoint(from, to, DRONE_SHOTGUN_ANGLE),
                        .trailSize = DRONE_SHOTGUN_TRAIL_SIZE,
                        .order = pellet,
                        .fromGun = false,
                        .dameDealer = dameDealer};
        for (const BulletHit& hit : Trace(shot, /*castRadius=*/0, DRONE_SHOTGUN_CAST_RADIUS,
                                          DRONE_SHOTGUN_PENETRATE_LIMIT, DRONE_SHOTGUN_PIERCING)) {
            if (!hit.hitObject) continue;
            if (const auto part = hit.hitObject->Get<ZombiePartDetectOnHit>())
                HitPart(shot, *part, {hit.hitObject, hit.hitPosition, hit.distance});
            else
                BulletFreeHit(player, hit, shot.gunType, shot.trailSize, Distance(from, shot.to), pellet);
        }
    }
}

// ---- The kills of one shot, or of one skill

// The next two functions are called in every frame, but only do something in one frame after a shot, or after
// a special ability. FireDoneEvent and PlayerController::UseSpAb choose this frame.
void MainUIEvent::UpdateCheckZombieDeadAtOneShot() {
    if (engine::Time::Frame() == countFrameCheckShot) StartRoutine(CheckZombieDeadAtOneShot());
}

void MainUIEvent::UpdateCheckZombieDeadAtOneSkill() {
    if (engine::Time::Frame() == countFrameCheckSkill) Gameplay::instance()->CountZBDeadAtOneSkill = 0;
}

engine::Routine<> MainUIEvent::CheckZombieDeadAtOneShot() {
    constexpr float kSecondsUntilAllFell = 0.2f;
    co_await engine::Seconds(kSecondsUntilAllFell);
    Gameplay& director = *Gameplay::instance();
    const bool isFilmed = director.playingLastShotSniperStep != -1;  // a film shows a sniper's last shot
    if (isFilmed) co_return;
    CheckMultiKill(std::exchange(director.CountZBDeadAtOneShot, 0));  // has no effect
    const int headshots = std::exchange(director.CountZBHeadShotAtOneShot, 0);
    DSystem::instance()->dailyQuestManager->Counter(DailyQuestType::MultiHeadshot, headshots);
}

}  // namespace Orvale
