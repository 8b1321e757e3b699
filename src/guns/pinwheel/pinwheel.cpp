#include "guns/pinwheel/pinwheel.h"

#include <algorithm>
#include <cmath>

#include "battle/gameplay.h"
#include "battle/parts/child_anim_event_listener.h"
#include "core/pace.h"
#include "engine/core/ease.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/render/line.h"
#include "engine/render/particle_system.h"
#include "game/d_system.h"
#include "guns/bullet_controller.h"
#include "guns/gun_controller.h"
#include "guns/pinwheel/big_pinwheel_bullet.h"
#include "guns/pinwheel/pinwheel_parasite.h"
#include "guns/pinwheel/small_pinwheel_bullet.h"
#include "player/camera_controller.h"
#include "player/player_controller.h"
#include "zombies/body/zombie_utils.h"
#include "zombies/ob_throw_by_zombie.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(Pinwheel, _bigBulletPart, _parasitePart, _smallBulletPart, _baseBigBullet, _baseSmallBullet,
         _baseParasite, _blood, trajectory, bigShake, volleyShake)

namespace {

// The length of LaunchVector. The saw is pushed in proportion to it.
constexpr float kAimLength = 250;
// The sounds of the turning wheel, of the saw that runs on it, and of a shot.
constexpr const char *kWheelTurns = "01. Idle - 01. Big Loop", *kWheelSaws = "03. Saw Loop",
                     *kWheelShot = "04. Explode - 01. Big - 01. Near";

// Whether shots and reloads may move the view and the gun. The mission WHY_WE_CARRY_2_GUNS is the only one in
// which they may not.
bool MayShakePinwheel() {
    return Gameplay::instance()->specialMissionType != SpecialMissionType::WHY_WE_CARRY_2_GUNS;
}

}  // namespace

// ---- In the hands

void Pinwheel::InitFirstTime() {
    bulletController->SetCurBullet(TOTAL_BULLET);
    line = true;
}

void Pinwheel::InitDone() {
    _gunLoading = false;
    _activateMelee = false;
    rotate = true;
    _parasitePart->SetActive(false);
    ShowBullets();
    gun->IgnoreDoLastShot();  // no effect: only the bee gun shows its last shot before a reload
}

void Pinwheel::OnEnable() {
    SpecialGun::OnEnable();
    _reloadParent = (RootGunModel ? *RootGunModel : Object()).Get<ChildAnimEventListener>();
    if (_reloadParent) _reloadParent->AnimTrigger = [this](const std::string& name) { OnAnimTrigger(name); };
}

void Pinwheel::OnDisable() {
    if (_reloadParent) _reloadParent->AnimTrigger = nullptr;
    if (gun && _player) StopLoops();
    SpecialGun::OnDisable();
}

void Pinwheel::ShowBullets() {
    // A full clip is the saw and the six blades. The saw is fired first.
    const int count = bulletController->curBullet();
    _bigBulletPart->SetActive(count >= TOTAL_BULLET);
    for (const auto& part : _smallBulletPart) part->SetActive(count > 0);
}

void Pinwheel::SetupMaterial(const Ref<Material>& material) {
    SpecialGun::SetupMaterial(material);
    constexpr bool kWithInactive = true;
    for (const auto& part : {_bigBulletPart, _parasitePart})
        if (const auto visual = part->GetBelow<Visual>(kWithInactive)) visual->SetMaterial(material);
    for (const auto& part : _smallBulletPart)
        if (const auto visual = part->GetBelow<Visual>(kWithInactive)) visual->SetMaterial(material);
}

// ---- Shots. When Fire is called, the clip has already lost this shot's bullet.
// So it holds TOTAL_BULLET - 1 at the first shot.

Vec3 Pinwheel::LaunchVector() const { return playerCamera->Object().Forward() * kAimLength; }

void Pinwheel::Fire(Vec3 fromPoint, Vec3 toPoint, bool& isHitFastCollider, Orvale::GunType gunType,
                    bool freezeBySkin, bool isPowerBullet) {
    SpecialGun::Fire(fromPoint, toPoint, isHitFastCollider, gunType, freezeBySkin, isPowerBullet);
    _player->lastAct = LastAction::Pinwheel;  // enemies lose limbs as by a saw
    if (bulletController->curBullet() == TOTAL_BULLET - 1) {
        FireBigBullet(/*inStickMode=*/false);
        if (MayShakePinwheel()) {
            Shake(bigShake);
            Kick(/*distance=*/0.3f);
        }
        PlayShot(/*pitch=*/2);
    } else {
        StopLoops();
        _gunLoading = true;
        FireDoneAllRemainBullet(/*inStickMode=*/false);
        bulletController->SetCurBullet(0);
    }
    ShowBullets();
}

void Pinwheel::FireBigBullet(bool inStickMode) {
    ForceExplodeALlBigBullet();  // two saws never fly at once
    const Vec3 vector = LaunchVector();
    const auto saw = FiredItem::Send<BigPinwheelBullet>(
        *gun, _baseBigBullet, {_bigBulletPart->Position(), Rotation::Look(vector)},
        FiredShot::Roll(*gun, isfreezebyskin, powerFirstBullet), vector, inStickMode);
    if (saw) _allBigBullet.push_back(saw);
    _bigBulletPart->SetActive(false);
}

// Sends the blades that are still on the gun, and also the saw if the player has not fired it.
void Pinwheel::FireDoneAllRemainBullet(bool inStickMode) {
    if (_bigBulletPart->IsActiveSelf()) FireBigBullet(inStickMode);
    int slot = 0;
    for (const auto& part : _smallBulletPart) {
        if (!part->IsActiveSelf()) continue;
        const Rotation turn = playerCamera->Turn() * part->LocalTurn();
        FiredItem::Send<SmallPinwheelBullet>(*gun, _baseSmallBullet, {part->Position(), turn},
                                             FiredShot::Roll(*gun, isfreezebyskin, powerFirstBullet), slot);
        ++slot;
        part->SetActive(false);
    }
    if (MayShakePinwheel()) {
        Shake(volleyShake);
        Kick(/*distance=*/0.1f);
    }
    PlayShot(/*pitch=*/3);
}

// PlaySoundDuration ignores `playTime` and `playFadeTime`, here and below.
void Pinwheel::PlayShot(float pitch) const {
    gun->PlaySoundDuration(kWheelShot, Position(), pitch, /*loop=*/false, /*fadeDuration=*/0, /*volume=*/0.5f,
                           /*playTime=*/1, /*playFadeTime=*/1);
}

// Throws the gun back and lets it return slowly.
void Pinwheel::Kick(float distance) const {
    if (!_player->IsMain()) return;
    SceneObject& hand = *gun->gunModel;
    Tween::CompleteAllOf(hand);  // ends the last kick, so that the gun is at rest
    const Vec3 rest = hand.LocalPosition();
    Sequence(hand)
        .Append(
            Tween::MoveLocal(hand, rest - Vec3::Forward() * distance, /*seconds=*/0.12f).Ease(Ease::OutCirc))
        .Append(Tween::MoveLocal(hand, rest, /*seconds=*/0.4f).Ease(Ease::InOutSine))
        .Play();
}

// The list may still hold saws that have burst. They are no longer out, and don't count.
int Pinwheel::FlyingSaws() const {
    return static_cast<int>(
        std::ranges::count_if(_allBigBullet, [](const auto& saw) { return saw && saw->IsOut(); }));
}

void Pinwheel::ForceExplodeALlBigBullet() {
    for (const auto& saw : std::exchange(_allBigBullet, {}))
        if (saw && saw->IsOut()) saw->ForceExplode();
}

// ---- Reloading. The triggers of its clip tell when each step happens (OnAnimTrigger).

void Pinwheel::OnHandStatus(TwoHandStatus status) {
    if (status == TwoHandStatus::TakeGunDownChangeGun) StopLoops();
    if (status != TwoHandStatus::Reloading) return;
    const bool hasOnlyFiredSaw = bulletController->curBullet() == TOTAL_BULLET - 1;
    if (hasOnlyFiredSaw) ForceExplodeALlBigBullet();  // the saw may still be flying
    StopFire();
    StopLoops();
    _gunLoading = true;
    PlayReload("07. Reload");
    // A saw that is sent off by a reload does not roll on: it bursts at the first enemy.
    if (bulletController->curBullet() > 0) FireDoneAllRemainBullet(/*inStickMode=*/true);
}

void Pinwheel::OnAnimTrigger(const std::string& name) {
    if (!gun || DSystem::instance()->IsGameEnd()) return;
    if (name == "ReloadPrepare") {
        bulletController->SetCurBullet(
            DSystem::instance()->ReloadAmmo(/*currentBullet=*/0, TOTAL_BULLET, _gunId));
        rotate = false;
        line = false;
        sinceReload = 0;
        _parasitePart->SetActive(true);
        ShowBullets();
    } else if (name == "Reload1st") {
        SpawnParasite();
    } else if (name == "LineDisplay") {
        line = true;
    } else if (name == "ReloadDone" || name == "GunUp") {
        rotate = true;
        _gunLoading = false;
        Loop(kWheelTurns, /*volume=*/0.25f, /*fadeDuration=*/0.5f);
    }
}

void Pinwheel::SpawnParasite() {
    FiredShot shot = FiredShot::Roll(*gun);
    shot.damage *= 2;  // the spider does twice the damage of a shot
    const Rotation ahead = Rotation::Look(LaunchVector().Flat());
    FiredItem::Send<PinwheelParasite>(*gun, _baseParasite, {_parasitePart->Position(), ahead}, shot);
    _parasitePart->SetActive(false);
    Play("02. Shoot - 03. Spider");
}

// ---- Frame by frame

void Pinwheel::UpdateGun() {
    // A card can add bullets to the clip, but the wheel has no place for them.
    if (bulletController->curBullet() > TOTAL_BULLET) bulletController->SetCurBullet(TOTAL_BULLET);
    UpdateMelee();
    Spin();
    DrawTrajectory();
    if (TakeBeat(_intervalCooldown, kBetweenCuts)) CutAround();
}

void Pinwheel::UpdateMelee() {
    constexpr float kAhead = 90;  // degrees to each side of the view
    // The saw on the gun runs while an enemy's head is near and ahead of the gun.
    const bool isNear = !_gunLoading && !ZombiePoolManager::Instance()
                                             ->FindZombiesNearPlayerByAngle(kAhead, MELEE_RADA_DISTANCE,
                                                                            &gun->Object(), ZombiePart::Head)
                                             .empty();
    if (isNear == _activateMelee) return;
    _activateMelee = isNear;
    if (isNear)
        gun->PlaySoundDuration(kWheelSaws, Position(), /*pitch=*/Random::Range(1.8f, 2.2f), /*loop=*/false,
                               /*fadeDuration=*/0.2f, /*volume=*/0.25f, /*playTime=*/0.3f,
                               /*playFadeTime=*/0.3f);
    else
        StopSound(kWheelSaws, /*fadeDuration=*/0.1f);
}

// Cuts the enemies around the gun. The turning wheel counts as one blade. The saw on it is a second one while
// an enemy is near.
void Pinwheel::CutAround() {
    constexpr float kReach = 2;  // metres from the gun to an enemy's head
    const bool isSawRunning = _activateMelee && _bigBulletPart->IsActiveSelf();
    if (isSawRunning) DestroyThrown();
    const int blades = (rotate ? 1 : 0) + (isSawRunning ? 1 : 0);
    if (blades == 0) return;
    // With `skipBehitAnim`, `skillRagdollForce` and `breakWeakpoint` have no effect.
    const int struck = ZombieUtils::DoDmgToZbInSphereRadius({.origin = gun->Position(),
                                                             .radius = kReach,
                                                             .player = _player,
                                                             .dmg = BoostedDamage() * blades,
                                                             .skillRagdollForce = 1000,
                                                             .preferCheckPositionPart = ZombiePart::Head,
                                                             .breakWeakpoint = true,
                                                             .skipBehitAnim = true});
    if (struck == 0) return;
    _blood->Play();
    gun->PlaySoundDuration(kWheelSaws, Position(), /*pitch=*/Random::Range(1.4f, 1.6f), /*loop=*/false,
                           /*fadeDuration=*/0.3f, /*volume=*/1, /*playTime=*/0.3f, /*playFadeTime=*/0.3f);
}

// Destroys what enemies have thrown, where it touches the saw.
void Pinwheel::DestroyThrown() const {
    constexpr float kReach = 1.2f;  // metres
    for (const auto& thrown : OBThrowByZombie::List(OBThrowByZombie::CurActivated()))
        if (thrown && Distance(thrown->ShowDmgTrans()->Position(), _bigBulletPart->Position()) < kReach)
            thrown->DeadImmediate();
}

void Pinwheel::Spin() {
    constexpr float kSawSpeed = 500, kBladeSpeed = 900;  // degrees a second
    if (!rotate) return;
    const auto turn = [](SceneObject& part, float speed) {
        if (part.ChildCount() == 0) return;
        SceneObject& disc = part.Child(0);
        disc.SetLocalTurn(disc.LocalTurn() * Rotation::Euler(0, 0, speed * Time::Delta()));
    };
    turn(*_bigBulletPart, kSawSpeed);
    for (const auto& part : _smallBulletPart) turn(*part, kBladeSpeed);
}

// Shows the curve that the saw on the gun would fly. There is a curve only while the player aims upward.
void Pinwheel::DrawTrajectory() {
    constexpr int TRAJECTORY_SMOOTHNESS = 50;  // the number of points
    constexpr float kPush = 6, kDrag = 0.2f;   // the same values as in the template of the flying saw
    constexpr float kFollows = 0.4f;           // how much of the way to its new place a point takes in 1/60 s
    const Vec3 vector = LaunchVector(), gravity = Physics::Gravity();
    const bool isShown = line && _player->IsMain() && _bigBulletPart->IsActiveSelf() && vector.y > 0;
    if (!isShown) {
        allPos.clear();
        return trajectory->SetPoints({});
    }
    const float push = kPush * (1 + BigPinwheelBullet::SpeedBonus(vector));
    const Vec3 speed = vector * (push * Time::PhysicsStep());  // the push lasts for one step of the physics
    const Vec3 fastestFall = gravity / kDrag;     // the speed at which drag and gravity cancel each other
    const float time = 2 * speed.y / -gravity.y;  // until a saw without drag is down at this height again
    const bool isNew = allPos.empty();
    allPos.resize(TRAJECTORY_SMOOTHNESS);
    for (int i = 0; i < TRAJECTORY_SMOOTHNESS; ++i) {
        const float t = time * static_cast<float>(i) / TRAJECTORY_SMOOTHNESS;
        Vec3& point = allPos[static_cast<std::size_t>(i)];
        const Vec3 next = _bigBulletPart->Position() + fastestFall * t +
                          (speed - fastestFall) * ((1 - std::exp(-kDrag * t)) / kDrag);
        point = isNew ? next : Lerp(point, next, ShareOfFrame(kFollows));
    }
    trajectory->SetPoints(allPos);
}

// ---- The view. It closes in when a saw bursts, and rises for a moment during a reload.

void Pinwheel::ShowBurst() { sinceBurst = 0; }

void Pinwheel::RestView() {
    sinceBurst = kInfinity;
    sinceReload = kInfinity;
    SpecialGun::RestView();
}

void Pinwheel::UpdateView() {
    constexpr float kCloseInTime = 0.1f, kOpenTime = 0.9f, kRiseTime = 0.4f, kSinkTime = 1.36f;  // seconds
    constexpr float kCloseFov = 35;                                                              // degrees
    constexpr float kRise = 0.12f;                                                               // metres
    // Goes from 0 to 1 in `timeThere` seconds, and back to 0 in `timeBack`.
    const auto swing = [](float& age, float timeThere, float timeBack) {
        age += Time::Delta();
        if (age < timeThere) return Eased(Ease::OutCirc, age / timeThere);
        return 1 - Eased(Ease::InOutSine, Clamp01((age - timeThere) / timeBack));
    };
    SpecialGun::UpdateView();
    const float closeness = swing(sinceBurst, kCloseInTime, kOpenTime);
    const float height = swing(sinceReload, kRiseTime, kSinkTime);
    if (_player->isAds || !MayShakePinwheel()) return;
    const CameraController& rest = *gun->CameraController;
    if (closeness > 1e-3f) playerCamera->SetFieldOfView(Lerp(rest.DefaultCameraFov(), kCloseFov, closeness));
    if (height < 1e-3f) return;
    SceneObject& view = playerCamera->Object();
    Vec3 place = view.LocalPosition();
    place.y = rest.DefaultCameraLocalPos().y + kRise * height;
    view.SetLocalPosition(place);
}

void Pinwheel::StopLoops() {
    _activateMelee = false;
    StopSound(kWheelSaws, /*fadeDuration=*/0.1f);
    StopSound(kWheelTurns, /*fadeDuration=*/1);
}

}  // namespace Orvale
