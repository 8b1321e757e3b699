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
constexpr float kSixtieths = 60;  // in a second; speeds are measured in degrees per sixtieth
constexpr const char* kSpinLoop = "Smoking Horizon - 08. Rotating Speed";

}  // namespace

// ---- The finger. Every 30 degrees of its circle count as one step. After enough quick steps the fan spins
// by itself.

void SmokeHorizonGun::AnalogHandler(Vec2 swipeDir, bool isCounterClockWise) {
    constexpr float kStep = 30;  // degrees
    constexpr float kMostSteps = 100;
    constexpr float kStepsLost = 100 / 3.0f;  // a second, while the finger rests
    constexpr float kRunTime = 0.5f;          // seconds; IsMomentumActive gives the finger one second more
    if (!_isFiring) return;
    // The angle is measured from a point one pixel beside the middle, which makes hardly any difference.
    float angle = std::atan2(-swipeDir.y, 1 - swipeDir.x) * 180 / std::numbers::pi_v<float>;
    if (angle < 0) angle += 360;
    // From 359 to 1 degree the difference is large, so passing this point always counts as a step.
    if (std::abs(angle - lastAngleForMoment) > kStep) {
        lastAngleForMoment = angle;
        const float step = isCounterClockWise ? -1 : 1;
        const bool isNewRun = rotateCount * step <= 0;  // the finger has begun, or changed its direction
        if (isNewRun) {
            isMomentumStarted = false;
            sonicTriggerTime = Time::SinceSceneLoad() + kRunTime;
            rotateCount = 0;
        }
        rotateCount = std::clamp(rotateCount + step, -kMostSteps, kMostSteps);
    }
    // A finger that rests loses its steps again, and the spin ends. In sonic mode the spin goes on.
    if (std::abs(angle - lastAngle) < 1 && !isSonicModeOn)
        rotateCount -= std::clamp(rotateCount, -kStepsLost * Time::Delta(), kStepsLost * Time::Delta());
    lastAngle = angle;
    wishedAngle = angle;
}

// ---- The fan follows the finger, or spins by itself

// Whether the fan spins by itself. It does so when the finger has made 13 steps in one direction, more than a
// full circle, within one and a half seconds. If the finger was slower, the steps are lost.
bool SmokeHorizonGun::IsMomentumActive() {
    constexpr float kSteps = 12;  // the next step starts the spin
    constexpr float kInTime = 1;  // seconds after `sonicTriggerTime`
    if (std::abs(rotateCount) <= kSteps) return false;
    if (isMomentumStarted) return true;
    isMomentumStarted = Time::SinceSceneLoad() < sonicTriggerTime + kInTime;
    if (!isMomentumStarted) rotateCount = 0;
    return isMomentumStarted;
}

// Turns the fan towards the angle at which the finger is. Does nothing while the fan spins by itself.
void SmokeHorizonGun::RotatePieMeshByAnalogAngle() {
    constexpr float kHeardFrom = 0.2f;  // degrees in a frame
    // A part of the speed at which the fan booms. So a finger alone can't make it boom.
    constexpr float kLoudestTurn = 0.9f;
    if (IsMomentumActive() || std::abs(dragAmount) >= 0.1f || Time::Delta() <= 0) return;
    const float step = DeltaAngle(fanAngle, wishedAngle) * Clamp01(Time::Delta() * baseSpd);
    tubeSpeed = std::abs(step) / Time::Delta();
    if (std::abs(step) > kHeardFrom && Time::SinceSceneLoad() >= nextDragSoundTime)
        // This product is no real speed. It gives slow turns a low sound and fast turns a higher one.
        RotateSound(std::min(std::abs(step) * Time::Delta(), kLoudestTurn));
    TurnFan(step);
}

// Lets the fan spin by itself, faster and faster. `gain` is the speed that it gains in a second.
void SmokeHorizonGun::OnRotate() {
    constexpr float kNoticeable = 0.5f;  // degrees in a sixtieth of a second
    if (!IsMomentumActive()) {
        dragAmount = 0;
        return;
    }
    const float direction = rotateCount >= 0 ? -1.0f : 1.0f, gain = baseSpd * 2;
    if (dragAmount == 0) {  // the spin begins with the speed that the finger has given to the fan
        // If the finger has turned the fan by 30 degrees a second, the spin begins with the speed that it
        // would else have after a sixtieth of a second.
        const float kick = direction * tubeSpeed / 30 * gain / kSixtieths;
        dragAmount = kick;
        sonicDragAmountTrigger = baseSpd * 6 + std::abs(kick);  // the speed at which the fan booms
    }
    dragAmount += direction * gain * Time::Delta();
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

// Plays the sound of the turning fan, higher the faster it turns. `speed` is a part of the speed at which the
// fan booms. The pitch also decides when the boom begins and ends.
void SmokeHorizonGun::RotateSound(float speed) {
    constexpr float kHighest = 5, kEndsBoom = 4.5f;  // pitches
    constexpr float kClip = 0.5f;                    // seconds of the sound
    pitch = std::max(speed * kHighest, 1.0f);
    // The next sound starts after a fifth of this one, and the volume goes from 0.2 at pitch 1 to 1 at
    // pitch 5.
    nextDragSoundTime = Time::SinceSceneLoad() + std::max(kClip / pitch * 0.2f, 0.01f);
    Play("Smoking Horizon - 07. Rotating Angle", 0.2f + 0.8f * std::min((pitch - 1) * 0.25f, 1.0f), pitch);
    if (pitch < kEndsBoom) TurnOffSonicMode();
    if (pitch >= kHighest) TurnOnSonicMode();
}

// ---- The boom

void SmokeHorizonGun::TurnOnSonicMode() {
    if (isSonicModeOn) return;
    // These sounds come first, because PlaySound is silent in sonic mode.
    PlaySound(kSpinLoop, Position(), /*pitch=*/1, /*loop=*/true, /*fadeDuration=*/0.5f, /*volume=*/1,
              kUsualPriority);
    StopSound(kFireLoop, /*fadeDuration=*/0.5f);
    StopSound(kBurnLoop, /*fadeDuration=*/0.5f);
    Boom(spinShake);
    isSonicModeOn = true;
    if (Palette()) Palette()->TurnOffGlobalSoundHandler(true);  // silences all other sounds of the game
}

void SmokeHorizonGun::TurnOffSonicMode() {
    if (!isSonicModeOn) return;
    isSonicModeOn = false;
    if (Palette()) Palette()->TurnOffGlobalSoundHandler(false);
    StopSound(kSpinLoop, /*fadeDuration=*/0.5f);
    // There is no boom if the gun has been put away, or if the player has left the battle.
    if (IsActive()) Boom(boomShake);
}

// The spinning fan silences the game's other sounds. While the pause screen is open they are on again,
// because the player can switch sounds on and off there.
void SmokeHorizonGun::OnPauseScreen(bool isShown) {
    if (isSonicModeOn && Palette()) Palette()->TurnOffGlobalSoundHandler(!isShown);
}

// Strikes all enemies in the battle, also behind walls.
void SmokeHorizonGun::Boom(const ShakeCameraData& shake) {
    constexpr double kTimesShot = 10;  // times a shot's damage
    Play("Smoking Horizon - 09. Sonic Boom");
    soniBoomFx->Object().SetActive(true);
    soniBoomFx->Play();
    Shake(shake);
    for (const auto& zombie : ZombiePoolManager::Instance()->GetLivingZombie())
        zombie->BeHit({.player = _player,
                       .damage = BoostedDamage() * kTimesShot,
                       .beHitPart = ZombiePart::BodyUpper,
                       .pointHit = zombie->Position(),
                       .dir = Vec3::Up(),
                       .gunDmg = true,
                       .lastDamDealer = gun.Get()});
}

// ---- The view widens with the pitch, and closes in during the boom

void SmokeHorizonGun::UpdatePose() {
    constexpr float kWidest = 62, kBoomFov = 42;  // degrees
    constexpr float kGrowth = 0.05f;              // a part of the arrows' size, in a sixtieth of a second
    if (!_player->IsMain()) return;
    // `pitch` goes from 1 to 5.
    camTargetFov = isSonicModeOn ? kBoomFov : Lerp(kDefaultFov, kWidest, (pitch - 1) / 4);
    const auto hud = MainUIEvent::Current();
    if (!hud) return;
    const float step = kGrowth * Time::Delta() * kSixtieths;
    expandAmp = std::clamp(expandAmp + (_isFiring ? step : -step), 0.9f, 1.05f);
    hud->smokingHorizonArrows->SetLocalScale(Vec3::One() * expandAmp);
}

}  // namespace Orvale
