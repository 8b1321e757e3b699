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

// The bot's frame in a battle. Every press of the fire button is released in the next step, unless the gun
// has to run on, and the target is chosen anew: mostly the same one, which is fired at again at once.
namespace Orvale {

using engine::Rotation, engine::Time, engine::Vec3;

namespace {

constexpr int kAccuracyGuns[] = {2, 3, 13, 15, 17, 18, 25};  // they fire only when the view is right on it
constexpr float kTolerance = 1;                              // degrees
constexpr float kSafeHealth = 20;
constexpr float kShakeFrequency = 0.5f;
constexpr float kAllyTurnSpeed = 2 * 180 / std::numbers::pi_v<float>;

// The glide keeps up with a faster game.
float SpeedFactor() { return 1 + 4 * std::clamp((Time::Scale() - 1) / 15, 0.0f, 1.0f); }

// Those that run up first, or heat up, stay on while the bot goes from one target to the next.
bool IsHeldOn(const GunController& gun) { return gun.isShoot3Steps || gun.Is(GunType::BrokenThor); }

void TurnAlly(engine::SceneObject& object, Vec3 direction) {
    object.SetTurn(
        engine::RotateTowards(object.Turn(), Rotation::Look(direction), kAllyTurnSpeed * Time::Delta()));
}

}  // namespace

void PlayerAutoPlay::UpdateAutoInBattle() {
    const auto hud = MainUIEvent::Current();
    if (!hud || !hud->controllUI->IsActive()) return;
    if (DSystem::instance()->missiontype() == MissionType::RaidBoss) {
        CheckForGrenadeRaidBoss();
    } else {
        CheckForRage();
        CheckForGrenade();
    }
    CheckRemoveIfTargetDie();
    CheckFindTarget();
    CheckReload();
    if (ally)
        RotateTowardsTargetForBot();
    else if (Time::Now() >= time_ready_rotate || (lastTarget && lastTarget->IsLiving()))
        RotateTowardsTarget();
    if (gunController().Is(GunType::Bee)) HoldFire(true);
}

bool PlayerAutoPlay::isAccuracyGun() const { return IsOneOf(gunController().gunID, kAccuracyGuns); }
float PlayerAutoPlay::WaitAfterKill() const { return isAccuracyGun() ? 0 : profile.LateShotDuration; }

void PlayerAutoPlay::CheckForRage() {
    const ZombiePoolManager& pool = *DSystem::instance()->zombilePool;
    if (!ally && (pool.isIncomingDamageDangerous(kSafeHealth, Eye(), playerController().curHP()) ||
                  pool.overwhelmingRatio(Eye()) > 3.5f))
        lastRageTime = Time::Now();
}

// It lets go of the button as if to throw one, but throws none.
void PlayerAutoPlay::CheckForGrenade() {
    const DSystem& system = *DSystem::instance();
    if (Time::Now() <= std::max(lastRageTime, lastGrenadeTime) + 5 || system.grenadesCount() < 1 ||
        !playerController().powed)
        return;
    if (!system.zombilePool->isIncomingDamageDangerous(kSafeHealth, Eye(), playerController().curHP()))
        return;
    HoldFire(false);
    lastGrenadeTime = Time::Now();
}

// In a crowd, one time in four. The grenade is spent, but none flies here either.
void PlayerAutoPlay::CheckForGrenadeRaidBoss() {
    int& grenades = RaidbossPlayerInfo::Of(playerController().id).grenade;
    if (grenades < 1 || Time::Now() <= checkgrenadetime) return;
    const bool throws =
        DSystem::instance()->zombilePool->NumOfActiveZombie() >= 9 && engine::Random::Range(0, 100) < 25;
    checkgrenadetime = Time::Now() + (throws ? 60 : 30);
    if (!throws) return;
    HoldFire(false);
    --grenades;
}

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
    if (Time::Now() > time_stop_shot) {
        if (!gunController().Is(GunType::Bee) && !IsHeldOn(gunController())) HoldFire(false);
        isShot = false;
        time_stop_shot = restUntil;
    }
    if (std::exchange(isShot, false)) {
        stone = nullptr;
        if (!IsHeldOn(gunController())) HoldFire(false);
        SetCurrentTarget({});
    }
}

// When nobody is left, and once as a rage ends.
void PlayerAutoPlay::CheckReload() {
    const Gameplay& battle = *Gameplay::instance();
    const ZombiePoolManager& pool = *DSystem::instance()->zombilePool;
    const BulletController& bullets = *playerController().bulletController;
    const bool isQuiet = !currentTarget && !stone && !ally && bullets.curBullet() < bullets.clipSize &&
                         !gunController().Is(GunType::Bee) && pool.overwhelmingRatio(Eye()) == 0 &&
                         pool.isSafeToReload(Eye(), gunController().GetReloadTime());
    const bool rageEnds =
        battle.currentTimePow >= battle.timePow - 0.1f && !std::exchange(isLastReloadedDuringRage, true);
    if (isQuiet || rageEnds) MainUIEvent::Current()->AutoPlayReloadBtnOnClick();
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

// Wide up to `near`, and one degree at 50 metres.
float PlayerAutoPlay::FiringCone(float distance, float near) const {
    return start_shot_in_angle -
           (start_shot_in_angle - 1) * (std::clamp(distance, near, 50.0f) - near) / (50 - near);
}

void PlayerAutoPlay::AimAtStone() {
    lerpTime += SpeedFactor() * Time::Delta();
    TurnTo(CentreOf(*stone));
    if (angle <= FiringCone(engine::Distance(Eye(), stone->Position()), 7)) Fire(stone->Position());
}

void PlayerAutoPlay::AimAtZombie() {
    ZombieBase& zombie = *currentTarget;
    const float distance = engine::Distance(Eye(), zombie.Position());
    lerpTime += Time::Delta();
    CurrentColliderToAim = nullptr;
    CurrentPartToAim = GetPartToShoot(zombie, distance, CurrentColliderToAim);
    if (!CurrentPartToAim && BotKnowledge::Of(zombie.GetZombieType()).part) return;
    if (const ZombiePart weak = zombie.GetWeakPart();
        weak != ZombiePart::None && will_shot_weak_point && !zombie.IsBoss())
        CurrentPartToAim = zombie.GetPart(weak);
    if (!AimPoint()) CurrentPartToAim = zombie.bodyPart;

    const Vec3 point = *AimPoint() + (CurrentPartToAim ? GetShotTargetOffset() : Vec3{});
    TurnTo(point);
    if (zombie.IsWarningBeforeExplode()) return;
    angle < (isAccuracyGun() ? kTolerance : FiringCone(distance, 3)) ? Fire(point) : StopFire();
}

// With nobody in sight it looks from one place where enemies have been to the next.
void PlayerAutoPlay::Sweep() {
    PlayerController& player = playerController();
    const auto towards = [this](float yaw) { return Eye() + Rotation::Euler(0, yaw, 0).Forward() * 10; };
    if (PointsOriginZombieUsedToAppear.empty())
        PointsOriginZombieUsedToAppear = {towards(player.minimumX + 55),
                                          towards(player.PlayerRotationDefaltY) + Vec3::Up(),
                                          towards(player.maximumX - 55)};
    if (PointsZombieUsedToAppear.empty()) {
        PointsZombieUsedToAppear = PointsOriginZombieUsedToAppear;
        ListExtensions::Shuffle(PointsZombieUsedToAppear);
    }

    const Vec3 point = PointsZombieUsedToAppear.front();
    lerpTime += 0.2f * Time::Delta();
    angle = AngleTo(point);
    if (angle <= 5 && PointsOriginZombieUsedToAppear.size() >= 2) lerpTime -= Time::Delta();
    if (angle <= 5 && lerpTime <= 0.2f) {
        lerpTime *= 0.5f;
        lerpDuration = profile.TimeToTarget;
        amplitude = 0.25f;
        PointsZombieUsedToAppear.erase(PointsZombieUsedToAppear.begin());
    }
    TweenRotate(point - Eye(), 0.5f);
    player.LockRotationAutoMode();
    StopFire();
}

void PlayerAutoPlay::TurnTo(Vec3 point) {
    if (PlaysByHand())
        point = Eye() + TurnByHand(point - Eye());
    else if (TestLevelDesignUGUI::UseInstantAim())
        playerController().SetTurn(Rotation::Look(point - Eye()));
    else
        TweenRotate(point - Eye(), 0);
    playerController().LockRotationAutoMode();
    angle = AngleTo(point);
}

// After each reaction it may turn for as long: targets that change all the time would hold it still.
engine::Vec3 PlayerAutoPlay::TurnByHand(Vec3 way) {
    constexpr float kElsewhere = 4, kErrs = 1.3f;  // degrees; how often it errs anew, a second
    if (!errsFrom) errsFrom = engine::Random::Range(0.0f, 256.0f);
    const auto error = [this](float axis) {
        return profile.AimError * (2 * engine::PerlinNoise(axis, *errsFrom + Time::Now() * kErrs) - 1);
    };
    if (engine::Angle(std::exchange(lastWay, way), way) > kElsewhere &&
        Time::Now() >= noticesAt + profile.Reaction)
        noticesAt = Time::Now() + profile.Reaction;
    const Rotation meant = Rotation::Look(way) * Rotation::Euler(error(0.5f), error(7.5f), 0);
    PlayerController& player = playerController();
    if (Time::Now() >= noticesAt)
        player.SetTurn(engine::RotateTowards(player.Turn(), meant, profile.TurnSpeed * Time::Delta()));
    return meant.Forward();
}

// Each step goes a share of the way that is left. The share grows after a change of target, up to a quarter.
void PlayerAutoPlay::TweenRotate(Vec3 direction, float targetAmplitude) {
    lerpTime = std::min(lerpTime, 0.5f * lerpDuration * SpeedFactor());
    lerpDuration = std::max(lerpDuration, 0.1f);
    const float progress = std::clamp(lerpTime / lerpDuration, 0.0f, 1.0f), share = progress * progress;
    amplitude += (targetAmplitude - amplitude) * 0.2f * share;

    const Vec3 forward = playerController().Object().Forward();
    const Vec3 look = (forward + (direction.Normalized() - forward) * share).Normalized();
    const auto noise = [](float axis) {
        return 2 * engine::PerlinNoise(axis, Time::Now() * kShakeFrequency) - 1;
    };
    const Vec3 shake = Vec3{noise(0), 0.2f * noise(1), noise(2)} * (amplitude * lerpTime);
    playerController().SetTurn(Rotation::Look(look * 20 + shake));
}

Vec3 PlayerAutoPlay::GetShotTargetOffset() const {
    return !shothead && currentTarget->IsWalkingKind() ? Vec3{0, -0.1f, 0} : Vec3{};
}

// ---- An ally turns his chest, and his feet when that is not enough

void PlayerAutoPlay::RotateTowardsTargetForBot() {
    Vec3 point = Eye() + ally->Object().Forward().Flat();
    point.y = spine->Position().y;
    if (stone) {
        point = CentreOf(*stone);
    } else if (currentTarget) {
        RecheckShotHead(currentTarget);
        point =
            CentreOf(shothead ? currentTarget->headPart : currentTarget->bodyPart) + GetShotTargetOffset();
    }

    if ((!stone && !currentTarget) ||
        engine::Angle(spine->Forward(), point - spine->Position()) > kTolerance) {
        TurnAlly(*spine, point - spine->Position());
        StopFire();
    } else if (stone || !ally->isHologram || !gunController().IsStopShoting) {
        Fire(point);
    }
    if (const Vec3 way = (point - Eye()).Flat(); engine::Angle(ally->Object().Forward(), way) > 45)
        TurnAlly(ally->Object(), way);
}

// ---- The fire button

void PlayerAutoPlay::AutoShotWhenRage(const Zombie& target, const engine::Ref<engine::SceneObject>& thrown) {
    if ((thrown || target) && AngleTo(thrown ? CentreOf(*thrown) : CentreOf(target->headPart)) < kTolerance)
        HoldFire(true);
}

// Where hits are drawn and not aimed, the bullet would bend around what stands in its way.
void PlayerAutoPlay::Fire(Vec3 destination) {
    if (const auto& special = gunController().CurrentGun; special && !special->IsWorthAShot())
        return StopFire();
    if (CheatManager::Instance()->UseLogicAccuracyForAuto(&playerController()) &&
        !(stone && stone->IsActive())) {
        if (!currentTarget) return;
        if (!CanShoot(AimPoint().value_or(destination), Eye(), GetOffsetUp(*currentTarget)))
            return StopFire();
    }
    HoldFire(true);
    isShot = true;
}

void PlayerAutoPlay::StopFire() {
    if (!playerController().firingData->isFireBtnPressed) return;
    CheatManager::Instance()->ForceTimeScaleTo1();
    HoldFire(false);
}

void PlayerAutoPlay::HoldFire(bool isPressed) {
    MainUIEvent::Current()->SimulateFireButtonFressed(isPressed, playerController());
}

}  // namespace Orvale
