#include <algorithm>
#include <numbers>

#include "battle/gameplay.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "core/is_one_of.h"
#include "core/list_extensions.h"
#include "debug/bot/bot_knowledge.h"
#include "debug/bot/player_auto_play.h"
#include "debug/cheats/cheat_manager.h"
#include "debug/harness/test_level_design_ugui.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/math/numbers.h"
#include "game/d_system.h"
#include "guns/bullet_controller.h"
#include "guns/gun_base.h"
#include "guns/gun_controller.h"
#include "liveops/raid_boss/raidboss_player_info.h"
#include "player/firing_data.h"
#include "player/player_controller.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/ob_throw_by_zombie.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

// What the bot does in each frame of a battle. When the bot has pressed the fire button, the next frame
// releases it and chooses a target again. The new target is usually the same enemy, at whom the bot fires
// again at once. Guns that need time to start keep their button pressed.
namespace Orvale {

using engine::Rotation, engine::Time, engine::Vec3;

namespace {

// With these guns, the bot fires only when the view is within kTolerance of the target. With all
// others, it fires earlier.
constexpr GUNID kAccuracyGuns[] = {GUNID::M1911,      GUNID::Magnum,       GUNID::MGL,    GUNID::McMilanCS5,
                                   GUNID::Sniper_AWM, GUNID::Crossbow_001, GUNID::Blaster};
constexpr float kTolerance = 1;          // degrees
constexpr float kSafeHealth = 20;        // health points; attacks that would leave less are dangerous
constexpr float kShakeFrequency = 0.5f;  // how many times a second the view shakes to another side
constexpr float kAllyTurnSpeed = 2 * 180 / std::numbers::pi_v<float>;  // degrees a second: 2 radians

// While cheats speed the game up, the view glides to its targets faster: five times as fast at speed 16.
float SpeedFactor() { return 1 + 4 * std::clamp((Time::Scale() - 1) / 15, 0.0f, 1.0f); }

// Whether the gun needs time to start, as a minigun does. The bot keeps its button pressed while it turns to
// the next target.
bool IsHeldOn(const GunController& gun) { return gun.isShoot3Steps || gun.Is(GunType::BrokenThor); }

void TurnAlly(engine::SceneObject& object, Vec3 direction) {
    object.SetTurn(
        engine::RotateTowards(object.Turn(), Rotation::Look(direction), kAllyTurnSpeed * Time::Delta()));
}

}  // namespace

void PlayerAutoPlay::UpdateAutoInBattle() {
    const auto hud = MainUIEvent::Current();
    if (!hud || !hud->controllUI->IsActive()) return;  // the controls are hidden, as in films
    if (DSystem::instance()->missiontype() == MissionType::RaidBoss) {
        CheckForGrenadeRaidBoss();
    } else {
        CheckForRage();
        CheckForGrenade();
    }
    CheckRemoveIfTargetDie();
    CheckFindTarget();
    CheckReload();
    // After a kill, the player's view rests for a moment, unless there is another target.
    if (ally)
        RotateTowardsTargetForBot();
    else if (Time::Now() >= time_ready_rotate || (lastTarget && lastTarget->IsLiving()))
        RotateTowardsTarget();
    // The gun Bee shoots bees. A bee that hits nobody finds an enemy by itself, so the bot always fires.
    if (gunController().Is(GunType::Bee)) PressFire(/*isPressed=*/true);
}

bool PlayerAutoPlay::isAccuracyGun() const { return IsOneOf(GUNID{gunController().gunID}, kAccuracyGuns); }
float PlayerAutoPlay::WaitAfterKill() const { return isAccuracyGun() ? 0 : profile.LateShotDuration; }

// Only notes when a player would need a rage. The bot never starts one.
void PlayerAutoPlay::CheckForRage() {
    // The sum over all enemies: each counts 1 if he can almost reach the player, and less if he is farther
    // away.
    constexpr float kCrowd = 3.5f;
    const ZombiePoolManager& pool = *DSystem::instance()->zombilePool;
    if (ally) return;
    if (pool.isIncomingDamageDangerous(kSafeHealth, Eye(), playerController().curHP()) ||
        pool.overwhelmingRatio(Eye()) > kCrowd)
        lastRageTime = Time::Now();
}

// Has no effect, because grenadesCount() is always 0. Otherwise the bot would release the fire button, as a
// player does who throws a grenade. `powed` says that the player has had a rage in this battle.
void PlayerAutoPlay::CheckForGrenade() {
    constexpr float kPause = 5;  // seconds
    const DSystem& system = *DSystem::instance();
    if (Time::Now() <= std::max(lastRageTime, lastGrenadeTime) + kPause) return;
    if (system.grenadesCount() < 1 || !playerController().powed) return;
    if (!system.zombilePool->isIncomingDamageDangerous(kSafeHealth, Eye(), playerController().curHP()))
        return;
    PressFire(/*isPressed=*/false);
    lastGrenadeTime = Time::Now();
}

// Only in squad raids. If there are many enemies, the bot uses up a grenade in one of four cases. It only
// releases the fire button: no grenade flies.
void PlayerAutoPlay::CheckForGrenadeRaidBoss() {
    constexpr int kManyEnemies = 9, kPercent = 25;
    constexpr float kPauseAfterThrow = 60, kPause = 30;  // seconds until the next check
    int& grenades = RaidbossPlayerInfo::Of(playerController().id).grenade;
    if (grenades < 1 || Time::Now() <= checkgrenadetime) return;
    const bool throws = DSystem::instance()->zombilePool->NumOfActiveZombie() >= kManyEnemies &&
                        engine::Random::Range(0, 100) < kPercent;
    checkgrenadetime = Time::Now() + (throws ? kPauseAfterThrow : kPause);
    if (!throws) return;
    PressFire(/*isPressed=*/false);
    --grenades;
}

// Drops a dead target and a stone that has been shot. The player's own bot then rests for a moment. If the
// game runs fast, the new aim gets a few frames at normal speed (ForceTimeScaleTo1).
void PlayerAutoPlay::CheckRemoveIfTargetDie() {
    const float restUntil = Time::Now() + WaitAfterKill();
    if (currentTarget && !currentTarget->IsLiving()) {
        CheatManager::Instance()->ForceTimeScaleTo1();
        lastTarget = currentTarget;
        ResetStatus();
        std::erase(ZombiesPriorityToShoot, currentTarget);
        SetCurrentTarget({});
        if (!ally) time_stop_shot = time_ready_rotate = restUntil;
    }
    if (stone && !(stone->IsActive() && stone->Get<OBThrowByZombie>()->isActive)) {
        CheatManager::Instance()->ForceTimeScaleTo1();
        stone = nullptr;
        if (!ally) time_stop_shot = restUntil;
    }
    ReleaseAfterShot(restUntil);
}

// Releases the fire button one frame after each shot, and drops the target, so that the bot chooses again. At
// the time `time_stop_shot`, the button is released even without a shot, and the target stays.
void PlayerAutoPlay::ReleaseAfterShot(float restUntil) {
    if (Time::Now() > time_stop_shot) {
        if (!gunController().Is(GunType::Bee) && !IsHeldOn(gunController())) PressFire(/*isPressed=*/false);
        isShot = false;
        time_stop_shot = restUntil;
    }
    if (!isShot) return;
    isShot = false;
    stone = nullptr;
    if (!IsHeldOn(gunController())) PressFire(/*isPressed=*/false);
    SetCurrentTarget({});
}

// The bot reloads when no living enemy is left (overwhelmingRatio is 0), and once at the end of each rage.
void PlayerAutoPlay::CheckReload() {
    constexpr float kEndOfRage = 0.1f;  // seconds before the rage is over
    const Gameplay& battle = *Gameplay::instance();
    const ZombiePoolManager& pool = *DSystem::instance()->zombilePool;
    const BulletController& bullets = *playerController().bulletController;
    const bool isQuiet = !currentTarget && !stone && !ally && bullets.curBullet() < bullets.clipSize &&
                         !gunController().Is(GunType::Bee) && pool.overwhelmingRatio(Eye()) == 0 &&
                         pool.isSafeToReload(Eye(), gunController().GetReloadTime());
    // "Pow" means the rage: `currentTimePow` is how many seconds it has lasted, and `timePow` its whole
    // length.
    const bool isRageEnding = battle.currentTimePow >= battle.timePow - kEndOfRage;
    const bool reloadsForRage = isRageEnding && !isLastReloadedDuringRage;
    if (isRageEnding) isLastReloadedDuringRage = true;
    if (isQuiet || reloadsForRage) MainUIEvent::Current()->AutoPlayReloadBtnOnClick();
    if (battle.currentTimePow == 0) isLastReloadedDuringRage = false;
}

// ---- The main player's view

void PlayerAutoPlay::RotateTowardsTarget() {
    if (stone)
        AimAtStone();
    else if (currentTarget)
        AimAtZombie();
    else
        Sweep();
}

// How many degrees the view may be off when the bot fires: `start_shot_in_angle` up to `near` metres, then
// less and less, and 1 degree from 50 metres on.
float PlayerAutoPlay::FiringCone(float distance, float near) const {
    constexpr float kFar = 50;
    return start_shot_in_angle -
           (start_shot_in_angle - 1) * (std::clamp(distance, near, kFar) - near) / (kFar - near);
}

void PlayerAutoPlay::AimAtStone() {
    constexpr float kNear = 7;  // metres
    lerpTime += SpeedFactor() * Time::Delta();
    TurnTo(CentreOf(*stone));
    if (angle <= FiringCone(engine::Distance(Eye(), stone->Position()), kNear)) Fire(stone->Position());
}

void PlayerAutoPlay::AimAtZombie() {
    constexpr float kNear = 3;  // metres
    ZombieBase& zombie = *currentTarget;
    const float distance = engine::Distance(Eye(), zombie.Position());
    lerpTime += Time::Delta();
    CurrentColliderToAim = nullptr;
    CurrentPartToAim = GetPartToShoot(zombie, distance, CurrentColliderToAim);
    if (!CurrentPartToAim && BotKnowledge::Of(zombie.GetZombieType()).part)
        return;  // no part can be hurt now
    const ZombiePart weak = zombie.GetWeakPart();
    // GetPartToShoot has already chosen an open weak point. The next lines only matter if it has chosen a
    // limb for a test (BotKnowledge::Wanted).
    if (weak != ZombiePart::None && will_shot_weak_point && !zombie.IsBoss())
        CurrentPartToAim = zombie.GetPart(weak);
    if (!AimPoint()) CurrentPartToAim = zombie.bodyPart;

    const Vec3 point = *AimPoint() + (CurrentPartToAim ? GetShotTargetOffset() : Vec3{});
    TurnTo(point);
    if (zombie.IsWarningBeforeExplode()) return;  // the enemy soon explodes by himself
    const float widestAngle = isAccuracyGun() ? kTolerance : FiringCone(distance, kNear);
    if (angle < widestAngle)
        Fire(point);
    else
        StopFire();
}

// If no enemy is in sight, the view goes from one place where enemies have been to the next, in random order.
// At the start of a battle, there are three places: ahead and a little up, and 55 degrees inside each limit
// of the view (`minimumX` and `maximumX`, which are angles).
void PlayerAutoPlay::Sweep() {
    constexpr float kInsideLimit = 55, kReached = 5;  // degrees
    PlayerController& player = playerController();
    const auto towards = [this](float yaw) { return Eye() + Rotation::Euler(0, yaw, 0).Forward() * 10; };
    if (PointsOriginZombieUsedToAppear.empty())
        PointsOriginZombieUsedToAppear = {towards(player.minimumX + kInsideLimit),
                                          towards(player.PlayerRotationDefaltY) + Vec3::Up(),
                                          towards(player.maximumX - kInsideLimit)};
    if (PointsZombieUsedToAppear.empty()) {
        PointsZombieUsedToAppear = PointsOriginZombieUsedToAppear;
        ListExtensions::Shuffle(PointsZombieUsedToAppear);
    }

    // The view is faster with a larger `lerpTime`, which grows a fifth as fast here as on the way to an
    // enemy. When the view has reached a point, `lerpTime` falls again. Once `lerpTime` is small, the view
    // goes on to the next point.
    const Vec3 point = PointsZombieUsedToAppear.front();
    lerpTime += 0.2f * Time::Delta();
    angle = AngleTo(point);
    if (angle <= kReached && PointsOriginZombieUsedToAppear.size() >= 2) lerpTime -= Time::Delta();
    if (angle <= kReached && lerpTime <= 0.2f) {
        lerpTime *= 0.5f;
        lerpDuration = profile.TimeToTarget;
        amplitude = 0.25f;
        PointsZombieUsedToAppear.erase(PointsZombieUsedToAppear.begin());
    }
    TweenRotate(point - Eye(), /*targetAmplitude=*/0.5f);
    player.LockRotationAutoMode();  // keeps the view within its limits
    StopFire();
}

void PlayerAutoPlay::TurnTo(Vec3 point) {
    if (PlaysByHand())
        point = Eye() + TurnByHand(point - Eye());  // where a person believes the target to be
    else if (TestLevelDesignUGUI::UseInstantAim())
        playerController().SetTurn(Rotation::Look(point - Eye()));
    else
        TweenRotate(point - Eye(), /*targetAmplitude=*/0);
    playerController().LockRotationAutoMode();  // keeps the view within its limits
    angle = AngleTo(point);
}

// Turns the view as a person would. `way` leads from his eye to the target. He aims a little beside the
// target, turns with a limited speed, and needs a moment before he notices that the target is elsewhere.
// After this moment he can turn for at least as long, because a target that moves all the time would
// otherwise hold him still.
engine::Vec3 PlayerAutoPlay::TurnByHand(Vec3 way) {
    constexpr float kElsewhere = 4;         // degrees
    constexpr float kErrorsASecond = 1.3f;  // how often the error of the aim changes
    if (!errorSeed) errorSeed = engine::Random::Range(0.0f, 256.0f);
    const auto error = [this](float axis) {
        const float noise = engine::PerlinNoise(axis, *errorSeed + Time::Now() * kErrorsASecond);  // 0 to 1
        return profile.AimError * (2 * noise - 1);
    };
    const bool hasMoved = engine::Angle(lastWay, way) > kElsewhere;
    lastWay = way;
    if (hasMoved && Time::Now() >= noticesAt + profile.Reaction) noticesAt = Time::Now() + profile.Reaction;
    // The two arguments of `error` only have to differ, so that both directions have errors of their own.
    const Rotation meant = Rotation::Look(way) * Rotation::Euler(error(0.5f), error(7.5f), 0);
    PlayerController& player = playerController();
    if (Time::Now() >= noticesAt)
        player.SetTurn(engine::RotateTowards(player.Turn(), meant, profile.TurnSpeed * Time::Delta()));
    return meant.Forward();
}

// In each frame, the view turns by a part of the remaining angle. After a change of target this part grows
// from 0 to a quarter. `targetAmplitude` is how much the view shakes in the end.
void PlayerAutoPlay::TweenRotate(Vec3 direction, float targetAmplitude) {
    lerpTime = std::min(lerpTime, 0.5f * lerpDuration * SpeedFactor());
    lerpDuration = std::max(lerpDuration, 0.1f);
    const float progress = std::clamp(lerpTime / lerpDuration, 0.0f, 1.0f);
    const float share = progress * progress;
    amplitude += (targetAmplitude - amplitude) * 0.2f * share;

    const Vec3 forward = playerController().Object().Forward();
    // The shake is added to a point 20 metres ahead, and so turns the view only a little.
    const Vec3 look = (forward + (direction.Normalized() - forward) * share).Normalized();
    const auto noise = [](float axis) {
        return 2 * engine::PerlinNoise(axis, Time::Now() * kShakeFrequency) - 1;
    };
    const Vec3 shake = Vec3{noise(0), 0.2f * noise(1), noise(2)} * (amplitude * lerpTime);
    playerController().SetTurn(Rotation::Look(look * 20 + shake));
}

// Shots at the body of a walker aim 10 centimetres below its middle.
Vec3 PlayerAutoPlay::GetShotTargetOffset() const {
    const bool aimsLower = !shothead && currentTarget->IsWalkingKind();
    return aimsLower ? Vec3{0, -0.1f, 0} : Vec3{};
}

// ---- The view of an ally

// An ally turns his chest (`spine`) to the target, and also his feet if the target is far to one side.
// Without a target he looks ahead. The player's double (`isHologram`) doesn't fire at enemies while his gun
// is blocked (`IsStopShoting`).
void PlayerAutoPlay::RotateTowardsTargetForBot() {
    constexpr float kWidestTwist = 45;  // degrees
    Vec3 point = Eye() + ally->Object().Forward().Flat();
    point.y = spine->Position().y;
    if (stone) {
        point = CentreOf(*stone);
    } else if (currentTarget) {
        RecheckShotHead(currentTarget);
        point =
            CentreOf(shothead ? currentTarget->headPart : currentTarget->bodyPart) + GetShotTargetOffset();
    }

    const bool hasTarget = stone || currentTarget;
    if (!hasTarget || engine::Angle(spine->Forward(), point - spine->Position()) > kTolerance) {
        TurnAlly(*spine, point - spine->Position());
        StopFire();
    } else if (stone || !ally->isHologram || !gunController().IsStopShoting) {
        Fire(point);
    }
    const Vec3 way = (point - Eye()).Flat();
    if (engine::Angle(ally->Object().Forward(), way) > kWidestTwist) TurnAlly(ally->Object(), way);
}

// ---- The fire button

void PlayerAutoPlay::AutoShotWhenRage(const Zombie& target, const engine::Ref<engine::SceneObject>& thrown) {
    if (!thrown && !target) return;
    const Vec3 point = thrown ? CentreOf(*thrown) : CentreOf(target->headPart);
    if (AngleTo(point) < kTolerance) PressFire(/*isPressed=*/true);
}

void PlayerAutoPlay::Fire(Vec3 destination) {
    // `CurrentGun` is null for plain guns. A special gun can ask the bot to wait, for example to be charged.
    const auto& special = gunController().CurrentGun;
    if (special && !special->IsWorthAShot()) return StopFire();
    // If random numbers decide which shots hit, a hit would also reach a target behind a wall. So the bot
    // only fires if nothing is in the way.
    if (CheatManager::Instance()->UseLogicAccuracyForAuto(&playerController()) &&
        !(stone && stone->IsActive())) {
        if (!currentTarget) return;
        if (!CanShoot(AimPoint().value_or(destination), Eye(), GetOffsetUp(*currentTarget)))
            return StopFire();
    }
    PressFire(/*isPressed=*/true);
    isShot = true;
}

void PlayerAutoPlay::StopFire() {
    if (!playerController().firingData->isFireBtnPressed) return;
    CheatManager::Instance()->ForceTimeScaleTo1();
    PressFire(/*isPressed=*/false);
}

void PlayerAutoPlay::PressFire(bool isPressed) {
    MainUIEvent::Current()->SimulateFireButtonFressed(isPressed, playerController());
}

}  // namespace Orvale
