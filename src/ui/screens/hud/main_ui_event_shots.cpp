// The lines of a shot: where they go, and what lies on them. What a hit does is in main_ui_event_hits.cpp.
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

constexpr float kAimDistance = 100;  // at which the spread is measured, and at which a miss's trail ends
constexpr float kOthersCastRadius = 0.2f;
constexpr int DRONE_SHOTGUN_BULLET = 5, DRONE_SHOTGUN_PENETRATE_LIMIT = 1;
constexpr float DRONE_SHOTGUN_ANGLE = 7, DRONE_SHOTGUN_CAST_RADIUS = 0.2f, DRONE_SHOTGUN_TRAIL_SIZE = 0.06f;
constexpr bool DRONE_SHOTGUN_PIERCING = false;

engine::PerRun<engine::Ref<engine::SceneObject>> otherShootersMuzzle;
engine::PerRun<double> otherShootersDamage;

float ConeRadius(Vec3 from, Vec3 to, float degrees) {
    return Distance(from, to) * std::tan(degrees * std::numbers::pi_v<float> / 180);
}

float AnyAngle() { return Random::Range(0.0f, 2 * std::numbers::pi_v<float>); }

// A hundred shots hit exactly as often as the bot is meant to.
bool DrawBotsHit(CheatManager& cheats) {
    std::vector<bool>& coming = cheats.AccuracyList;
    if (coming.empty()) {
        for (int i = 0; i < 100; ++i) coming.push_back(i < static_cast<int>(cheats.AccuracyRatio * 100));
        for (int i = 99; i > 0; --i) std::vector<bool>::swap(coming[i], coming[cheats.RandomNext(0, i + 1)]);
    }
    const bool hits = coming.front();
    coming.erase(coming.begin());
    return hits;
}

// True when a bullet has met a part of an enemy. What flies on by itself tells later, and not here.
bool ResolveByGun(MainUIEvent& hud, PlayerController& player, Vec3 from, Vec3 to, Vec3 beamOffset,
                  bool freezeBySkin, bool powerFirstBullet) {
    GunController& gun = *player.gun;
    const GunType type = gun.CurrentGunType();
    bool hasHit = false;
    switch (type) {
        case GunType::ShotGun:
            hud.FireDoneShotgun(player, from, to, freezeBySkin, powerFirstBullet);
            gun.FireDoneEnd();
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
            if (gun.CurrentGun && gun.CurrentGun->IsMainWeapon())
                gun.CurrentGun->Fire(from, to, hasHit, type, freezeBySkin, powerFirstBullet);
            else
                hud.FireDoneNormal(player, from, to, hasHit, type, freezeBySkin, powerFirstBullet);
    }
    return hasHit;
}

}  // namespace

engine::Ref<engine::SceneObject>& MainUIEvent::hitSource() { return *otherShootersMuzzle; }
double& MainUIEvent::other_damage() { return *otherShootersDamage; }

// ---- The player's shot

void MainUIEvent::FireDoneEvent(PlayerController& player) {
    GunController& gun = *player.gun;
    Gameplay& director = *Gameplay::instance();
    const GunType gunType = gun.CurrentGunType();
    if (gunType != GunType::ShockWave && gunType != GunType::Blaster) {  // their bolts count for themselves
        countFrameCheckShot = engine::Time::Frame() + 2;
        director.CountZBDeadAtOneShot = director.CountZBHeadShotAtOneShot = 0;
    }
    const bool powerFirstBullet = player.cardEquipment->BeginPowerFirstBullet();
    gun.SetTT();
    // For the share of bullets that hit. Lightning only leaps on, a bee goes with its pellets, and a fan of
    // rays spreads far beyond its target: each is one bullet. The beam counts each strike by itself.
    const bool countsAsOneBullet =
        IsOneOf(gunType, {GunType::Lightning, GunType::Bee, GunType::MultiRayLaser});
    if (gunType != GunType::BrokenThor) CountShot(gun, countsAsOneBullet ? 1 : gun.gunConfig->bulletCount);

    Vec3 from, direction, beamOffset;
    DUtil::GetAnimInfo(player, Vec3(DrawSpread(gun, gunType), kAimDistance).Normalized(), from, direction,
                       beamOffset);
    const Vec3 to = gun.lastTargetPoint = from + direction * player.autoAimManager->lenghtTest;

    if (player.IsMain() && gun.lastFirerate == lastfirerate) GunBuffs::SetInterval(gun, "Sights", 1);
    listZBOBHitted.clear();
    listPlayEff.clear();
    ZombiePoolManager::Instance()->ZombieHearShot();
    if (player.IsRelatingToMain() && gun.ActiveSNSkill())
        ShotPopupByDamageType(DamageType::SNSkill, ePopup::None);
    const bool freezeBySkin = gun.iceBulletPercent * 100 > static_cast<float>(Random::Range(0, 100)) ||
                              gun.HasBoostDamageOnFreezedZombie();
    if (gunType != GunType::AutoAim && gunType != GunType::RocketLauncher) gun.DescreaseAccuracy();

    const bool hasHit = ResolveByGun(*this, player, from, to, beamOffset, freezeBySkin, powerFirstBullet);
    gun.BulletBurstEffect(to);
    gun.BubbleBulletActive(to);
    gun.CheckAvailableSkills();
    if (hasHit) ++director.numberOfShootedAmmoOnZombie;
    director.IsShoted = true;
}

void MainUIEvent::CountShot(const GunController& gun, int bullets) {
    dam += gun.damage;
    ++*BattleStatistics::shotCount;
    *BattleStatistics::shotBulletCount += bullets;
    const float now = TimeScaleManager::ScaledTime();
    if (const float gap = now - std::exchange(lasttimedealdamage, now); gap < 2)
        *BattleStatistics::timeDealDamage += gap;

    Gameplay& director = *Gameplay::instance();
    if (!IsOneOf(gun.gunID, director.listGunFireInBattle)) director.listGunFireInBattle.push_back(gun.gunID);
    ++director.numberOfShootedAmmo;
}

engine::Vec2 MainUIEvent::DrawSpread(const GunController& gun, GunType gunType) {
    const bool isOwn = gun.playerController->IsMain();  // and no double's beside him
    const float radius =
        Random::Range(isOwn && gunType != GunType::Vulcan ? minRandRadius : 0, gun.curRadius);
    const float angle = AnyAngle();
    if (isOwn) {
        minRandRadius = radius;
        tweenerMin.Kill();
        tweenerMin = engine::Tween::Run(*this, 0.1f, [this, radius](float t) {
                         minRandRadius = radius * (1 - t);
                     }).Ease(engine::Ease::Linear);
    }
    const bool goesStraight = gunType == GunType::BrokenThor || gunType == GunType::Blaster;
    return cacheRandomAimPos = engine::Vec2{std::sin(angle), std::cos(angle)} * (goesStraight ? 0 : radius);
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
    player.lastAct = LastAction::FireNormal;
    const float radius = fromGun ? record.radiusCast : kOthersCastRadius;
    const std::vector<BulletHit> hits =
        Trace(shot, radius, radius, player.gun->PenetrationNow(), record.armorPiercing);
    isHitFastCollider = false;
    // The smoke of the heavy rifle goes on behind whom it hits.
    if (hits.empty() || player.gun->Is(GUNID::McMilanCS5)) DrawMiss(shot, 0);
    for (const BulletHit& hit : hits) {
        if (!hit.hitObject) continue;  // an earlier hit has destroyed it
        if (const auto part = hit.hitObject->Get<ZombiePartDetectOnHit>()) {
            isHitFastCollider = true;
            CheatManager::instance()->IsHeadshot = part->part == ZombiePart::Head;
            const bool hasKilled = HitPart(shot, *part, hit);
            CheatManager::instance()->IsHeadshot = false;
            if (fromGun) ShowMarkers(*player.gun, hasKilled);
        } else {
            HitOther(shot, hit);
        }
        if (hit.hitObject) CheckHitSkillItem(*hit.hitObject, 0, false);
    }
    ++bulletindex;
}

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

void MainUIEvent::DrawMiss(const Shot& shot, int order) {
    if (shot.powerFirstBullet) return;
    DrawBullet(shot.player, shot.from + (shot.to - shot.from).Normalized() * kAimDistance, shot.trailSize,
               order);
}

// ---- Pellets: each has a line and a trail of its own, and several may hit one enemy

Vec3 MainUIEvent::RandomPoint2(Vec3 from, Vec3 to, float degrees) {
    return to + Random::InsideUnitSphere() * ConeRadius(from, to, degrees);
}

Vec3 MainUIEvent::RandomPoint(Vec3 from, Vec3 to, float degrees) {
    const float radius = Random::Range(0.0f, ConeRadius(from, to, degrees));
    const float angle = AnyAngle(), aside = std::cos(angle);  // along both of the ground's axes
    return to + Vec3{aside, std::sin(angle), aside} * radius;
}

void MainUIEvent::FireDoneShotgun(PlayerController& player, Vec3 from, Vec3 to, bool freezeBySkin,
                                  bool powerFirstBullet) {
    const UpgradeWeaponRecord& record = *player.gun->gunConfig;
    player.lastAct = LastAction::FireShotGun;
    for (int pellet = 0; pellet < record.bulletCount; ++pellet) {
        listPlayEff.clear();
        const Vec3 end = RandomPoint2(from, to, record.angle);
        const Shot shot{player,           GunType::ShotGun, from,         end,
                        record.trailSize, pellet,           freezeBySkin, powerFirstBullet};
        const std::vector<BulletHit> hits =
            Trace(shot, 0, record.radiusCast, player.gun->PenetrationNow(), record.armorPiercing);
        if (hits.empty()) DrawMiss(shot, pellet);
        for (const BulletHit& hit : hits) {
            if (!hit.hitObject) continue;
            if (const auto part = hit.hitObject->Get<ZombiePartDetectOnHit>()) {
                HitPart(shot, *part, hit);
                player.gun->hasHitZombie = true;
            } else {
                HitOther(shot, hit);
            }
            if (hit.hitObject) CheckHitSkillItem(*hit.hitObject, 0, false);
        }
    }
}

// ---- The shots of drones

void MainUIEvent::FireDoneEventByOther(PlayerController& player, const engine::SceneObject& tOther, Vec3 pos,
                                       double dmg, GunType shotType, IDealDamage* dameDealer) {
    const GameState state = DSystem::instance()->gameCurState;
    if (state != GameState::GAME_STATE_ACTION_PHRASE && state != GameState::GAME_STATE_IGM) return;
    const ZombieTally::Uncounted notHisShot;
    other_damage() = dmg;
    listZBOBHitted.clear();
    listPlayEff.clear();
    bool hasHit = false;
    if (shotType == GunType::ShotGun)
        DroneFireDoneShotgun(player, tOther.Position(), pos, dameDealer);
    else
        FireDoneNormal(player, tOther.Position(), pos, hasHit, GunType::Normal, false, false, false,
                       dameDealer);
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
        for (const BulletHit& hit : Trace(shot, 0, DRONE_SHOTGUN_CAST_RADIUS, DRONE_SHOTGUN_PENETRATE_LIMIT,
                                          DRONE_SHOTGUN_PIERCING)) {
            if (!hit.hitObject) continue;
            if (const auto part = hit.hitObject->Get<ZombiePartDetectOnHit>())
                HitPart(shot, *part, {hit.hitObject, hit.hitPosition, hit.distance});
            else
                BulletFreeHit(player, hit, shot.gunType, shot.trailSize, Distance(from, shot.to), pellet);
        }
    }
}

// ---- The kills of one shot, or of one skill

void MainUIEvent::UpdateCheckZombieDeadAtOneShot() {
    if (engine::Time::Frame() == countFrameCheckShot) StartRoutine(CheckZombieDeadAtOneShot());
}

void MainUIEvent::UpdateCheckZombieDeadAtOneSkill() {
    if (engine::Time::Frame() == countFrameCheckSkill) Gameplay::instance()->CountZBDeadAtOneSkill = 0;
}

engine::Routine<> MainUIEvent::CheckZombieDeadAtOneShot() {
    co_await engine::Seconds(0.2f);
    Gameplay& director = *Gameplay::instance();
    if (director.playingLastShotSniperStep != -1) co_return;
    CheckMultiKill(std::exchange(director.CountZBDeadAtOneShot, 0));
    DSystem::instance()->dailyQuestManager->Counter(DailyQuestType::MultiHeadshot,
                                                    std::exchange(director.CountZBHeadShotAtOneShot, 0));
}

}  // namespace Orvale
