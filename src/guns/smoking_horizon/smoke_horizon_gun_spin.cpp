// How a finger turns the fan of lasers, and how the fan comes to spin and boom.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "effects/sound_palette.h"
#include "engine/core/time.h"
#include "engine/render/particle_system.h"
#include "guns/gun_controller.h"
#include "guns/smoking_horizon/smoke_horizon_gun.h"
#include "player/player_controller.h"
#include "ui/parts/motion/rotate_icon.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

namespace {

constexpr float baseSpd = 8;      // how readily the fan follows, and how fast its spin grows
constexpr float kSixtieths = 60;  // in a second
constexpr const char* kSpinLoop = "Smoking Horizon - 08. Rotating Speed";

}  // namespace

// ---- The finger

void SmokeHorizonGun::AnalogHandler(Vec2 swipeDir, bool isCounterClockWise) {
    constexpr float kStep = 30;                               // degrees
    constexpr float kMostSteps = 100, kForgets = 100 / 3.0f;  // steps; steps a second
    constexpr float kRunLasts = 0.5f;                         // seconds
    if (!_isFiring) return;
    // Seen from one pixel beside the middle.
    float angle = std::atan2(-swipeDir.y, 1 - swipeDir.x) * 180 / std::numbers::pi_v<float>;
    if (angle < 0) angle += 360;
    if (std::abs(angle - lastAngleForMoment) > kStep) {
        lastAngleForMoment = angle;
        const float way = isCounterClockWise ? -1 : 1;
        if (rotateCount * way <= 0) {  // the other way round: a new run
            isMomentumStarted = false;
            sonicTriggerTime = Time::SinceSceneLoad() + kRunLasts;
            rotateCount = 0;
        }
        rotateCount = std::clamp(rotateCount + way, -kMostSteps, kMostSteps);
    }
    if (std::abs(angle - lastAngle) < 1 && !isSonicModeOn)
        rotateCount -= std::clamp(rotateCount, -kForgets * Time::Delta(), kForgets * Time::Delta());
    lastAngle = wishedAngle = angle;
}

// ---- The fan follows it, or spins by itself

// More than a full circle, drawn quickly in one direction.
bool SmokeHorizonGun::IsMomentumActive() {
    constexpr float kSteps = 12;
    constexpr float kInTime = 1;  // seconds
    if (std::abs(rotateCount) <= kSteps) return false;
    if (isMomentumStarted) return true;
    isMomentumStarted = Time::SinceSceneLoad() < sonicTriggerTime + kInTime;
    if (!isMomentumStarted) rotateCount = 0;
    return isMomentumStarted;
}

void SmokeHorizonGun::RotatePieMeshByAnalogAngle() {
    constexpr float kHeardFrom = 0.2f;    // degrees in a frame
    constexpr float kLoudestTurn = 0.9f;  // of the speed at which it booms
    if (IsMomentumActive() || std::abs(dragAmount) >= 0.1f || Time::Delta() <= 0) return;
    const float step = DeltaAngle(fanAngle, wishedAngle) * Clamp01(Time::Delta() * baseSpd);
    tubeSpeed = std::abs(step) / Time::Delta();
    if (std::abs(step) > kHeardFrom && Time::SinceSceneLoad() >= nextDragSoundTime)
        RotateSound(std::min(std::abs(step) * Time::Delta(), kLoudestTurn));
    TurnFan(step);
}

void SmokeHorizonGun::OnRotate() {
    constexpr float kNoticeable = 0.5f;  // degrees in a sixtieth of a second
    if (!IsMomentumActive()) {
        dragAmount = 0;
        return;
    }
    const float way = rotateCount >= 0 ? -1.0f : 1.0f, gain = baseSpd * 2;
    if (dragAmount == 0) {  // it takes over the finger's speed
        const float kick = way * tubeSpeed / 30 * gain / kSixtieths;
        dragAmount = kick;
        sonicDragAmountTrigger = baseSpd * 6 + std::abs(kick);
    }
    dragAmount += way * gain * Time::Delta();
    if (std::abs(dragAmount) < kNoticeable) return;
    TurnFan(dragAmount * Time::Delta() * kSixtieths);
    if (Time::SinceSceneLoad() >= nextDragSoundTime)
        RotateSound(Clamp01(std::abs(dragAmount) / sonicDragAmountTrigger));
}

void SmokeHorizonGun::TurnFan(float degrees) {
    fanAngle = std::fmod(fanAngle + degrees, 360.0f);
    gunTube->SetLocalTurn(Rotation::Euler(0, 0, fanAngle));
    if (const auto hud = MainUIEvent::Current())
        hud->smokingHorizonCrosshair->SetLocalTurn(Rotation::Euler(0, 0, fanAngle));
}

void SmokeHorizonGun::RotateSound(float speed) {
    constexpr float kHighest = 5, kEndsBoom = 4.5f, kClip = 0.5f;  // seconds of the sound
    pitch = std::max(speed * kHighest, 1.0f);
    nextDragSoundTime = Time::SinceSceneLoad() + std::max(kClip / pitch * 0.2f, 0.01f);
    Play("Smoking Horizon - 07. Rotating Angle", 0.2f + 0.8f * std::min((pitch - 1) * 0.25f, 1.0f), pitch);
    if (pitch < kEndsBoom) TurnOffSonicMode();
    if (pitch >= kHighest) TurnOnSonicMode();
}

// ---- The boom

void SmokeHorizonGun::TurnOnSonicMode() {
    if (isSonicModeOn) return;
    PlaySound(kSpinLoop, Position(), 1, true, 0.5f, 1, 128);
    StopSound(kFireLoop, 0.5f);
    StopSound(kBurnLoop, 0.5f);
    Boom(spinShake);
    isSonicModeOn = true;
    if (Palette()) Palette()->TurnOffGlobalSoundHandler(true);
}

void SmokeHorizonGun::TurnOffSonicMode() {
    if (!std::exchange(isSonicModeOn, false)) return;
    if (Palette()) Palette()->TurnOffGlobalSoundHandler(false);
    StopSound(kSpinLoop, 0.5f);
    if (IsActive()) Boom(boomShake);  // else the gun has been put away, or the battle is left
}

// A pause has the game's other sounds back, as the player may look at their switch there, and change it.
void SmokeHorizonGun::OnPauseScreen(bool isShown) {
    if (isSonicModeOn && Palette()) Palette()->TurnOffGlobalSoundHandler(!isShown);
}

// It reaches everybody, also behind walls.
void SmokeHorizonGun::Boom(const ShakeCameraData& shake) {
    constexpr double kOfShot = 10;  // times a shot's damage
    Play("Smoking Horizon - 09. Sonic Boom");
    soniBoomFx->Object().SetActive(true);
    soniBoomFx->Play();
    Shake(shake);
    for (const auto& zombie : ZombiePoolManager::Instance()->GetLivingZombie())
        zombie->BeHit({.player = _player,
                       .damage = BoostedDamage() * kOfShot,
                       .beHitPart = ZombiePart::BodyUpper,
                       .pointHit = zombie->Position(),
                       .dir = Vec3::Up(),
                       .gunDmg = true,
                       .lastDamDealer = gun.Get()});
}

// ---- The view widens with the pitch, and closes in during the boom

void SmokeHorizonGun::UpdatePose() {
    constexpr float kWidest = 62, kBoomFov = 42;  // degrees
    constexpr float kGrows = 0.05f;               // of its size, in a sixtieth of a second
    if (!_player->IsMain()) return;
    camTargetFov = isSonicModeOn ? kBoomFov : Lerp(kDefaultFov, kWidest, (pitch - 1) / 4);
    const auto hud = MainUIEvent::Current();
    if (!hud) return;
    const float step = kGrows * Time::Delta() * kSixtieths;
    expandAmp = std::clamp(expandAmp + (_isFiring ? step : -step), 0.9f, 1.05f);
    hud->smokingHorizonArrows->SetLocalScale(Vec3::One() * expandAmp);
}

}  // namespace Orvale
