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

constexpr float kAimLength = 250;  // metres: what it sends out is pushed harder for each of them
constexpr const char *kWheelTurns = "01. Idle - 01. Big Loop", *kWheelSaws = "03. Saw Loop",
                     *kWheelShot = "04. Explode - 01. Big - 01. Near";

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
    _gunLoading = _activateMelee = false;
    rotate = true;
    _parasitePart->SetActive(false);
    ShowBullets();
    gun->IgnoreDoLastShot();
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
    const int count = bulletController->curBullet();
    _bigBulletPart->SetActive(count >= TOTAL_BULLET);
    for (const auto& part : _smallBulletPart) part->SetActive(count > 0);
}

void Pinwheel::SetupMaterial(const Ref<Material>& material) {
    SpecialGun::SetupMaterial(material);
    for (const auto& part : {_bigBulletPart, _parasitePart})
        if (const auto visual = part->GetBelow<Visual>(true)) visual->SetMaterial(material);
    for (const auto& part : _smallBulletPart)
        if (const auto visual = part->GetBelow<Visual>(true)) visual->SetMaterial(material);
}

// ---- Shots. The clip has already lost the bullet of this one.

Vec3 Pinwheel::WayOfShot() const { return playerCamera->Object().Forward() * kAimLength; }

void Pinwheel::Fire(Vec3 fromPoint, Vec3 toPoint, bool& isHitFastCollider, Orvale::GunType gunType,
                    bool freezeBySkin, bool isPowerBullet) {
    SpecialGun::Fire(fromPoint, toPoint, isHitFastCollider, gunType, freezeBySkin, isPowerBullet);
    _player->lastAct = LastAction::Pinwheel;
    if (bulletController->curBullet() == TOTAL_BULLET - 1) {
        FireBigBullet(false);
        if (MayShakePinwheel()) Shake(bigShake), Kick(0.3f);
        gun->PlaySoundDuration(kWheelShot, Position(), 2, false, 0, 0.5f, 1, 1);
    } else {
        StopLoops();
        _gunLoading = true;
        FireDoneAllRemainBullet(false);
        bulletController->SetCurBullet(0);
    }
    ShowBullets();
}

void Pinwheel::FireBigBullet(bool sticks) {
    ForceExplodeALlBigBullet();  // two never fly at once
    const Vec3 way = WayOfShot();
    if (const auto saw = FiredItem::Send<BigPinwheelBullet>(
            *gun, _baseBigBullet, {_bigBulletPart->Position(), Rotation::Look(way)},
            FiredShot::Roll(*gun, isfreezebyskin, powerFirstBullet), way, sticks))
        _allBigBullet.push_back(saw);
    _bigBulletPart->SetActive(false);
}

void Pinwheel::FireDoneAllRemainBullet(bool sticks) {
    if (_bigBulletPart->IsActiveSelf()) FireBigBullet(sticks);
    int slot = 0;
    for (const auto& part : _smallBulletPart) {
        if (!part->IsActiveSelf()) continue;
        const Rotation turn = playerCamera->Turn() * part->LocalTurn();
        FiredItem::Send<SmallPinwheelBullet>(*gun, _baseSmallBullet, {part->Position(), turn},
                                             FiredShot::Roll(*gun, isfreezebyskin, powerFirstBullet), slot++);
        part->SetActive(false);
    }
    if (MayShakePinwheel()) Shake(volleyShake), Kick(0.1f);
    gun->PlaySoundDuration(kWheelShot, Position(), 3, false, 0, 0.5f, 1, 1);
}

void Pinwheel::Kick(float back) const {
    if (!_player->IsMain()) return;
    SceneObject& hand = *gun->gunModel;
    Tween::CompleteAllOf(hand);
    const Vec3 rest = hand.LocalPosition();
    Sequence(hand)
        .Append(Tween::MoveLocal(hand, rest - Vec3::Forward() * back, 0.12f).Ease(Ease::OutCirc))
        .Append(Tween::MoveLocal(hand, rest, 0.4f).Ease(Ease::InOutSine))
        .Play();
}

int Pinwheel::FlyingSaws() const {
    return static_cast<int>(
        std::ranges::count_if(_allBigBullet, [](const auto& saw) { return saw && saw->IsOut(); }));
}

void Pinwheel::ForceExplodeALlBigBullet() {
    for (const auto& saw : std::exchange(_allBigBullet, {}))
        if (saw && saw->IsOut()) saw->ForceExplode();
}

// ---- Reloading: its clip says when things happen

void Pinwheel::OnHandStatus(TwoHandStatus status) {
    if (status == TwoHandStatus::TakeGunDownChangeGun) StopLoops();
    if (status != TwoHandStatus::Reloading) return;
    if (bulletController->curBullet() == TOTAL_BULLET - 1) ForceExplodeALlBigBullet();
    StopFire();
    StopLoops();
    _gunLoading = true;
    PlayReload("07. Reload");
    if (bulletController->curBullet() > 0) FireDoneAllRemainBullet(true);
}

void Pinwheel::OnAnimTrigger(const std::string& name) {
    if (!gun || DSystem::instance()->IsGameEnd()) return;
    if (name == "ReloadPrepare") {
        bulletController->SetCurBullet(DSystem::instance()->ReloadAmmo(0, TOTAL_BULLET, _gunId));
        rotate = line = false;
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
        Loop(kWheelTurns, 0.25f, 0.5f);
    }
}

void Pinwheel::SpawnParasite() {
    FiredShot shot = FiredShot::Roll(*gun);
    shot.damage *= 2;
    FiredItem::Send<PinwheelParasite>(*gun, _baseParasite,
                                      {_parasitePart->Position(), Rotation::Look(WayOfShot().Flat())}, shot);
    _parasitePart->SetActive(false);
    Play("02. Shoot - 03. Spider");
}

// ---- Frame by frame

void Pinwheel::UpdateGun() {
    if (bulletController->curBullet() > TOTAL_BULLET) bulletController->SetCurBullet(TOTAL_BULLET);
    UpdateMelee();
    Spin();
    DrawTrajectory();
    if (TakeBeat(_intervalCooldown, kBetweenCuts)) CutAround();
}

void Pinwheel::UpdateMelee() {
    constexpr float kAhead = 90;  // degrees
    const bool isNear = !_gunLoading && !ZombiePoolManager::Instance()
                                             ->FindZombiesNearPlayerByAngle(kAhead, MELEE_RADA_DISTANCE,
                                                                            &gun->Object(), ZombiePart::Head)
                                             .empty();
    if (std::exchange(_activateMelee, isNear) == isNear) return;
    if (isNear)
        gun->PlaySoundDuration(kWheelSaws, Position(), Random::Range(1.8f, 2.2f), false, 0.2f, 0.25f, 0.3f,
                               0.3f);
    else
        StopSound(kWheelSaws, 0.1f);
}

// The turning wheel cuts, and so does the saw that it holds before somebody near.
void Pinwheel::CutAround() {
    constexpr float kReach = 2;  // metres
    const bool saws = _activateMelee && _bigBulletPart->IsActiveSelf();
    if (saws) DestroyThrown();
    const int blades = (rotate ? 1 : 0) + (saws ? 1 : 0);
    if (blades == 0 || ZombieUtils::DoDmgToZbInSphereRadius({.origin = gun->Position(),
                                                             .radius = kReach,
                                                             .player = _player,
                                                             .dmg = BoostedDamage() * blades,
                                                             .skillRagdollForce = 1000,
                                                             .preferCheckPositionPart = ZombiePart::Head,
                                                             .breakWeakpoint = true,
                                                             .skipBehitAnim = true}) == 0)
        return;
    _blood->Play();
    gun->PlaySoundDuration(kWheelSaws, Position(), Random::Range(1.4f, 1.6f), false, 0.3f, 1, 0.3f, 0.3f);
}

void Pinwheel::DestroyThrown() const {
    constexpr float kReach = 1.2f;  // metres
    for (const auto& thrown : OBThrowByZombie::List(OBThrowByZombie::CurActivated()))
        if (thrown && Distance(thrown->ShowDmgTrans()->Position(), _bigBulletPart->Position()) < kReach)
            thrown->DeadImmediate();
}

void Pinwheel::Spin() {
    constexpr float kBig = 500, kSmall = 900;  // degrees a second
    if (!rotate) return;
    const auto turn = [](SceneObject& part, float speed) {
        if (SceneObject* const disc = part.ChildCount() > 0 ? &part.Child(0) : nullptr)
            disc->SetLocalTurn(disc->LocalTurn() * Rotation::Euler(0, 0, speed * Time::Delta()));
    };
    turn(*_bigBulletPart, kBig);
    for (const auto& part : _smallBulletPart) turn(*part, kSmall);
}

// The way of the saw that it holds, for one that is thrown upward.
void Pinwheel::DrawTrajectory() {
    constexpr int TRAJECTORY_SMOOTHNESS = 50;
    constexpr float kPush = 6, kDrag = 0.2f;  // as the saw's own
    constexpr float kFollows = 0.4f;          // share of the way in a sixtieth of a second
    const Vec3 way = WayOfShot(), gravity = Physics::Gravity();
    if (!line || !_player->IsMain() || !_bigBulletPart->IsActiveSelf() || way.y <= 0) {
        allPos.clear();
        return trajectory->SetPoints({});
    }
    const Vec3 speed = way * (kPush * (1 + BigPinwheelBullet::SpeedBonus(way)) * Time::PhysicsStep());
    const Vec3 fall = gravity / kDrag;  // as fast as it could ever get
    const float time = 2 * speed.y / -gravity.y;
    const bool isNew = allPos.empty();
    allPos.resize(TRAJECTORY_SMOOTHNESS);
    for (int i = 0; i < TRAJECTORY_SMOOTHNESS; ++i) {
        const float t = time * static_cast<float>(i) / TRAJECTORY_SMOOTHNESS;
        Vec3& point = allPos[static_cast<std::size_t>(i)];
        const Vec3 next =
            _bigBulletPart->Position() + fall * t + (speed - fall) * ((1 - std::exp(-kDrag * t)) / kDrag);
        point = isNew ? next : Lerp(point, next, ShareOfFrame(kFollows));
    }
    trajectory->SetPoints(allPos);
}

// ---- The view, which rises and falls with the new saw

void Pinwheel::ShowBurst() { sinceBurst = 0; }

void Pinwheel::RestView() {
    sinceBurst = sinceReload = kInfinity;
    SpecialGun::RestView();
}

void Pinwheel::UpdateView() {
    constexpr float kClosesIn = 0.1f, kOpens = 0.9f, kRises = 0.4f, kSinks = 1.36f;  // seconds
    constexpr float kCloseFov = 35;                                                  // degrees
    constexpr float kHigh = 0.12f;                                                   // metres
    const auto swing = [](float& age, float there, float back) {
        age += Time::Delta();
        return age < there ? Eased(Ease::OutCirc, age / there)
                           : 1 - Eased(Ease::InOutSine, Clamp01((age - there) / back));
    };
    SpecialGun::UpdateView();
    const float closeness = swing(sinceBurst, kClosesIn, kOpens), height = swing(sinceReload, kRises, kSinks);
    if (_player->isAds || !MayShakePinwheel()) return;
    const CameraController& rest = *gun->CameraController;
    if (closeness > 1e-3f) playerCamera->SetFieldOfView(Lerp(rest.DefaultCameraFov(), kCloseFov, closeness));
    if (height < 1e-3f) return;
    SceneObject& view = playerCamera->Object();
    Vec3 place = view.LocalPosition();
    place.y = rest.DefaultCameraLocalPos().y + kHigh * height;
    view.SetLocalPosition(place);
}

void Pinwheel::StopLoops() {
    _activateMelee = false;
    StopSound(kWheelSaws, 0.1f);
    StopSound(kWheelTurns, 1);
}

}  // namespace Orvale
