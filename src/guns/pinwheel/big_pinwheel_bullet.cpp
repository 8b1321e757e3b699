#include "guns/pinwheel/big_pinwheel_bullet.h"

#include <algorithm>
#include <cmath>

#include "core/pace.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/particle_system.h"
#include "guns/gun_controller.h"
#include "guns/pinwheel/pinwheel.h"
#include "player/player_controller.h"
#include "terms/d_layer.h"
#include "terms/effect_id.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(BigPinwheelBullet, _topPoint, _blood, _ground, _trail, petal, petals, _speed, _rotateSpeed,
         _radiusIntervalSaw, _intervalDmgTime, _pullRange, _pullSpeed, shake)
DESCRIBE(BigPinwheelBulletPetal, _speed)

namespace {

constexpr const char *kSawRolls = "01. Idle - 02. Small Loop", *kSawBounces = "06. Bounce - 01. Big";

}  // namespace

// ---- The saw

void BigPinwheelBullet::Init(const FiredShot& fired, const Vec3& way, bool sticks) {
    FiredItem::Init(fired);
    launchWay = way;
    isStickMode = sticks;
    isSticking = isOver = false;
    drawnIn.clear();
}

float BigPinwheelBullet::SpeedBonus(Vec3 way) {
    constexpr float MUL_SPEED_BY_ANGLE = 5;
    return way.y > 0 && way.Flat().Length() > 0 ? MUL_SPEED_BY_ANGLE * way.Normalized().y : 0;
}

Routine<> BigPinwheelBullet::Live() {
    constexpr float kFades = 2, kUnfolds = 0.2f;  // seconds
    beginMovePos = Position();
    SetTurn(Rotation::Look(launchWay));
    _topPoint->SetActive(true);
    Unfold(*_topPoint, kUnfolds);
    _trail->Play();
    RigidBody& body = *Get<RigidBody>();
    body.SetKinematic(false);
    body.SetVelocity({});
    body.SetSpin({});
    body.ApplyForce(launchWay * (_speed * (1 + SpeedBonus(launchWay))));

    float untilCut = 0, untilNear = 0;
    for (float age = 0; age < LONGEVITY && !isOver; age += Time::Delta()) {
        Grow(1, 6);
        _topPoint->SetLocalTurn(_topPoint->LocalTurn() * Rotation::Euler(0, 0, _rotateSpeed * Time::Delta()));
        if (TakeBeat(untilCut, _intervalDmgTime)) Saw();
        if (TakeBeat(untilNear, Pinwheel::kBetweenCuts)) SawNear();
        PullAround();
        SoundItsWay();
        co_await NextFrame();
    }
    Explode();
    co_await Seconds(kFades);
}

void BigPinwheelBullet::SoundItsWay() const {
    constexpr float kHeardTo = 100;  // metres
    const float away = Clamp01(Distance(Gun().Position(), Position()) / kHeardTo);
    Gun().Playsound(kSawRolls, Position(), 1, true, 0, 1);
    Gun().Playsound(kSawBounces, Position(), 1, true, 0.05f, 1 - away);
}

void BigPinwheelBullet::Saw() {
    if (!Cut(Position(), _radiusIntervalSaw * Width(), shot.damage).empty()) _blood->Play();
    drawnIn = ZombiePoolManager::Instance()->GetZombieInRange(Position(), _pullRange);
    std::erase_if(drawnIn, [this](const auto& zombie) {
        constexpr float MAX_Y_DIFF = 3;
        const Vec3 way = zombie->Position() - Position();
        return !zombie->IsWalkingKind() || zombie->IsBoss() || std::abs(way.y) >= MAX_Y_DIFF ||
               zombie->isBehindWall(Object());
    });
}

// Whom the disc itself touches. It cuts them more often than Saw() cuts all around.
void BigPinwheelBullet::SawNear() {
    constexpr float kLess = 0.1f;  // metres
    if (Cut(Position(), Width() / 2 - kLess, std::ceil(shot.damage), false).empty()) return;
    _blood->Play();
    Gun().PlaySoundDuration("03. Saw Loop", Position(), Random::Range(1.8f, 2.2f), false, 0.2f, 0.25f, 0.3f,
                            0.3f);
}

void BigPinwheelBullet::PullAround() {
    constexpr float kNearEnough = 0.2f;  // of its width
    for (const auto& zombie : drawnIn) {
        const Vec3 way = (Position() - zombie->Position()).Flat();
        if (!zombie->isDead() && !zombie->isDespawned && way.Length() > kNearEnough * Width())
            Holds::Drag(*zombie, ClampLength(way, _pullSpeed * Time::Delta()));
    }
}

// ---- What it runs into. Enemies are triggers; it bounces off all else.

void BigPinwheelBullet::OnTriggerEnter(Collider& other) {
    if (IsOut() && !isOver) HitZombie(other);
}

void BigPinwheelBullet::OnContactEnter(const Contact& contact) {
    if (!IsOut() || isOver) return;
    _ground->SetPosition(contact.point);
    _ground->Play();
    HitZombie(contact.other);
}

void BigPinwheelBullet::HitZombie(Collider& other) {
    constexpr float MAIN_EFFECT_RADIUS = 1;
    const bool isMain = Distance(other.SurfaceSeenFrom(Position()), Position()) < MAIN_EFFECT_RADIUS;
    if (!Strike(other, isMain ? shot.damage : std::trunc(shot.damage),
                isMain ? shot.type : DamageType::Normal))
        return;
    _blood->Play();
    if (std::exchange(isStickMode, false)) isOver = true;
    if (!isSticking && ZombieUtils::IsBossInSphereRadius(Position(), _radiusIntervalSaw * Width()))
        StickToBoss();
}

void BigPinwheelBullet::StickToBoss() {
    isSticking = true;
    Get<RigidBody>()->SetKinematic(true);
    Tween::Punch(Object(), Tween::Of::Position, {0.3f, 0, 0.3f}, LONGEVITY, 4);
}

// ---- Its end

void BigPinwheelBullet::Explode() {
    constexpr double MAIN_DMG_RATE = 4;
    constexpr float EXPLODE_RADIUS = 2;
    ShowOn(Cut(Position(), EXPLODE_RADIUS * Width(), std::trunc(shot.damage * MAIN_DMG_RATE)), 1);
    for (int i = 0; i < petals; ++i) {
        const Rotation turn =
            Rotation::Euler(0, 360 * static_cast<float>(i) / static_cast<float>(petals), 0) *
            Rotation::Euler(-30, 0, 0);
        FiredItem::Send<BigPinwheelBulletPetal>(Gun(), petal, {Position(), turn}, shot, Position());
    }
    Show(EffectID::PinwheelBigBulletExplode, Position(), 1);
    if (launch->player->IsMain()) shake.Play(Gun());
    if (auto* const wheel = dynamic_cast<Pinwheel*>(Gun().CurrentGun.Get())) wheel->ShowBurst();
    PlayBurst(true, 1, Random::Range(0.8f, 1.0f));
    Gun().StopSound(kSawRolls, 0.1f);
    Gun().StopSound(kSawBounces, 0.2f);
    Get<RigidBody>()->SetKinematic(true);
    _topPoint->SetActive(false);
    for (const auto& particles : {_trail, _ground, _blood}) particles->Stop();
}

// ---- Petals

Routine<> BigPinwheelBulletPetal::Live() {
    constexpr float kFalls = 20;   // metres a second, faster with each second
    constexpr float kLongest = 3;  // seconds
    hasLanded = false;
    beginMovePos = Position();
    const Vec3 way = Object().Forward() * _speed;
    for (float age = 0; age < kLongest && !hasLanded; age += Time::Delta()) {
        Grow(1, 6);
        Sweep((way - Vec3::Up() * (kFalls * age)) * Time::Delta(), 0.16f);
        co_await NextFrame();
    }
    if (hasLanded) {
        Show(EffectID::PinwheelSmallBulletEnvi, Position(), 0.5f);
        ShowOn(Cut(burstPlace, 2, shot.damage), 1);
    }
}

void BigPinwheelBulletPetal::OnMeet(Collider& other, Vec3) {
    hasLanded = hasLanded || other.Object().Layer() == Index(DLayer::Ground);
    PlayBurst(false, 0.125f, Random::Range(0.9f, 1.1f));
}

}  // namespace Orvale
