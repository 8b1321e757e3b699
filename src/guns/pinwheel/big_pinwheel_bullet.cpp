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

void BigPinwheelBullet::Init(const FiredShot& fired, const Vec3& vector, bool inStickMode) {
    FiredItem::Init(fired);
    launchVector = vector;
    isStickMode = inStickMode;
    isSticking = false;
    isOver = false;
    drawnIn.clear();
}

float BigPinwheelBullet::SpeedBonus(Vec3 vector) {
    constexpr float MUL_SPEED_BY_ANGLE = 5;  // the bonus of a throw that goes almost straight up
    const bool isStraightUp = vector.Flat().Length() <= 0;  // has no bonus at all
    if (vector.y <= 0 || isStraightUp) return 0;
    return MUL_SPEED_BY_ANGLE * vector.Normalized().y;
}

Routine<> BigPinwheelBullet::Live() {
    constexpr float kFadeTime = 2, kUnfoldTime = 0.2f;  // seconds after the burst, and after the start
    beginMovePos = Position();
    SetTurn(Rotation::Look(launchVector));
    _topPoint->SetActive(true);
    Unfold(*_topPoint, kUnfoldTime);
    _trail->Play();
    RigidBody& body = *Get<RigidBody>();
    body.SetKinematic(false);
    body.SetVelocity({});
    body.SetSpin({});
    body.ApplyForce(launchVector * (_speed * (1 + SpeedBonus(launchVector))));

    float untilCutAround = 0, untilCutTouched = 0;  // seconds
    for (float age = 0; age < LONGEVITY && !isOver; age += Time::Delta()) {
        Grow(/*least=*/1, /*gain=*/6);
        _topPoint->SetLocalTurn(_topPoint->LocalTurn() * Rotation::Euler(0, 0, _rotateSpeed * Time::Delta()));
        // The saw cuts in two ways: slowly all enemies around, and fast those whom the disc touches.
        if (TakeBeat(untilCutAround, _intervalDmgTime)) CutAround();
        if (TakeBeat(untilCutTouched, Pinwheel::kBetweenCuts)) CutTouched();
        PullAround();
        PlayLoops();
        co_await NextFrame();
    }
    Explode();
    co_await Seconds(kFadeTime);
}

// Called in each frame: a loop that plays already goes on, and takes the new place and volume.
void BigPinwheelBullet::PlayLoops() const {
    constexpr float kHeardTo = 100;  // metres
    const float distance = Clamp01(Distance(Gun().Position(), Position()) / kHeardTo);
    Gun().Playsound(kSawRolls, Position(), /*pitch=*/1, /*loop=*/true, /*fadeDuration=*/0, /*volume=*/1);
    Gun().Playsound(kSawBounces, Position(), /*pitch=*/1, /*loop=*/true, /*fadeDuration=*/0.05f,
                    /*volume=*/1 - distance);
}

// Cuts the enemies around the saw, and chooses those whom it draws in until the next call.
void BigPinwheelBullet::CutAround() {
    const auto struck = Cut(Position(), _radiusIntervalSaw * Width(), shot.damage);
    if (!struck.empty()) _blood->Play();
    // Only walking enemies at about the saw's height are drawn in. Bosses and enemies behind a wall are not.
    drawnIn = ZombiePoolManager::Instance()->GetZombieInRange(Position(), _pullRange);
    std::erase_if(drawnIn, [this](const auto& zombie) {
        constexpr float MAX_Y_DIFF = 3;  // metres
        const float heightDifference = std::abs(zombie->Position().y - Position().y);
        return !zombie->IsWalkingKind() || zombie->IsBoss() || heightDifference >= MAX_Y_DIFF ||
               zombie->isBehindWall(Object());
    });
}

// Cuts the enemies whom the disc itself touches. This happens more often than CutAround.
void BigPinwheelBullet::CutTouched() {
    constexpr float kInsideRim = 0.1f;  // metres by which an enemy must be inside the disc
    const float radius = Width() / 2 - kInsideRim;
    if (Cut(Position(), radius, std::ceil(shot.damage), /*flinches=*/false).empty()) return;
    _blood->Play();
    Gun().PlaySoundDuration("03. Saw Loop", Position(), /*pitch=*/Random::Range(1.8f, 2.2f), /*loop=*/false,
                            /*fadeDuration=*/0.2f, /*volume=*/0.25f, /*playTime=*/0.3f,
                            /*playFadeTime=*/0.3f);
}

void BigPinwheelBullet::PullAround() {
    constexpr float kNearEnough = 0.2f;  // a part of the saw's width
    for (const auto& zombie : drawnIn) {
        const Vec3 toSaw = (Position() - zombie->Position()).Flat();
        if (!zombie->isDead() && !zombie->isDespawned && toSaw.Length() > kNearEnough * Width())
            Holds::Drag(*zombie, ClampLength(toSaw, _pullSpeed * Time::Delta()));
    }
}

// ---- What the saw runs into. Enemies are triggers, so the saw rolls through them. It bounces off all else.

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
    // Metres. Within this distance the hit has the type of the shot, such as a critical hit. Farther away it
    // counts as a normal hit.
    constexpr float MAIN_EFFECT_RADIUS = 1;
    const bool isMain = Distance(other.SurfaceSeenFrom(Position()), Position()) < MAIN_EFFECT_RADIUS;
    const double damage = isMain ? shot.damage : std::trunc(shot.damage);
    const DamageType type = isMain ? shot.type : DamageType::Normal;
    if (!Strike(other, damage, type)) return;
    _blood->Play();
    if (isStickMode) isOver = true;  // the saw bursts
    isStickMode = false;
    if (!isSticking && ZombieUtils::IsBossInSphereRadius(Position(), _radiusIntervalSaw * Width()))
        StickToBoss();
}

// This has nothing to do with the stick mode. Every saw stays with a boss, and trembles there until it
// bursts.
void BigPinwheelBullet::StickToBoss() {
    constexpr Vec3 kTremble{0.3f, 0, 0.3f};  // metres
    constexpr int kVibrato = 4;              // swings in a second
    isSticking = true;
    Get<RigidBody>()->SetKinematic(true);  // the physics no longer moves the saw
    Tween::Punch(Object(), Tween::Of::Position, kTremble, LONGEVITY, kVibrato);
}

// ---- The burst

void BigPinwheelBullet::Explode() {
    constexpr double MAIN_DMG_RATE = 4;  // times the damage of the shot
    constexpr float EXPLODE_RADIUS = 2;  // times the saw's width
    constexpr float kPetalPitch = -30;   // degrees; below 0 is upward
    const auto struck = Cut(Position(), EXPLODE_RADIUS * Width(), std::trunc(shot.damage * MAIN_DMG_RATE));
    ShowOn(struck, /*size=*/1);
    for (int i = 0; i < petals; ++i) {
        const float yaw = 360 * static_cast<float>(i) / static_cast<float>(petals);
        const Rotation turn = Rotation::Euler(0, yaw, 0) * Rotation::Euler(kPetalPitch, 0, 0);
        FiredItem::Send<BigPinwheelBulletPetal>(Gun(), petal, {Position(), turn}, shot, Position());
    }
    Show(EffectID::PinwheelBigBulletExplode, Position(), /*size=*/1);
    if (launch->player->IsMain()) shake.Play(Gun());
    // The view only closes in if the player still holds the pinwheel.
    if (auto* const wheel = dynamic_cast<Pinwheel*>(Gun().CurrentGun.Get())) wheel->ShowBurst();
    PlayBurst(/*isBig=*/true, /*volume=*/1, /*pitch=*/Random::Range(0.8f, 1.0f));
    Gun().StopSound(kSawRolls, /*fadeDuration=*/0.1f);
    Gun().StopSound(kSawBounces, /*fadeDuration=*/0.2f);
    Get<RigidBody>()->SetKinematic(true);
    _topPoint->SetActive(false);
    for (const auto& particles : {_trail, _ground, _blood}) particles->Stop();
}

// ---- Petals: the blades that fly off when the saw bursts

Routine<> BigPinwheelBulletPetal::Live() {
    constexpr float kGravity = 20;     // metres a second, gained in each second
    constexpr float kLongestFall = 3;  // seconds
    constexpr float kRadius = 0.16f;   // metres
    constexpr float kBurstRadius = 2;  // metres
    hasLanded = false;
    beginMovePos = Position();  // Grow measures from here
    const Vec3 startVelocity = Object().Forward() * _speed;
    for (float age = 0; age < kLongestFall && !hasLanded; age += Time::Delta()) {
        Grow(/*least=*/1, /*gain=*/6);
        Sweep((startVelocity - Vec3::Up() * (kGravity * age)) * Time::Delta(), kRadius);
        co_await NextFrame();
    }
    if (hasLanded) {
        Show(EffectID::PinwheelSmallBulletEnvi, Position(), /*size=*/0.5f);
        // The damage is done where the saw has burst, and not where the petal has come down.
        ShowOn(Cut(burstPlace, kBurstRadius, shot.damage), /*size=*/1);
    }
}

void BigPinwheelBulletPetal::OnMeet(Collider& other, Vec3) {
    const bool isGround = other.Object().Layer() == Index(DLayer::Ground);
    if (isGround) hasLanded = true;  // petals fly through everything else
    PlayBurst(/*isBig=*/false, /*volume=*/0.125f, /*pitch=*/Random::Range(0.9f, 1.1f));
}

}  // namespace Orvale
