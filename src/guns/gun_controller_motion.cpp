// Movements of the gun that no clip contains. This component's object moves with each shot, sways while the
// player stands still, and lags behind when he turns. The hands, which are a child of it, move to the sights
// and back.

#include "config/tables/guns/config_gun_transform.h"
#include "config/tables/guns/config_weapon_anim.h"
#include "core/pace.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "guns/gun_controller.h"
#include "guns/hand_and_gun_anim_controller.h"
#include "player/camera_controller.h"
#include "player/firing_data.h"
#include "player/player_controller.h"

namespace Orvale {

using namespace engine;

namespace {

constexpr float kNoiseSpeed = 5;
// With each shot, the seeds of the random directions grow by these steps, so that no two kicks are equal.
constexpr float kRotSeedInc = 0.11f, kPosSeedInc = 0.13f;
constexpr float kAdsFocusMult = 0.3f;  // how strong a kick is behind the sights
constexpr float kPosBaseScale = 0.5f;  // the random part of a kick's direction

float Swing(float x, float y) { return 2 * PerlinNoise(x, y) - 1; }  // smooth noise from -1 to 1

}  // namespace

// A direction that changes smoothly with `t`. Each seed gives another series of directions.
Vec3 GunController::PerlinDir3(float seed, float t) {
    const Vec3 noise{Swing(seed, t), Swing(seed + 10, t), Swing(seed + 20, t)};
    return noise.SquaredLength() <= 1e-6f ? Vec3::Forward() : noise.Normalized();
}

void GunController::RestGun() {
    kick.Kill();
    Object().SetLocalPosition({});
    Object().SetLocalTurn({});
}

// ---- In every frame

// Some guns tremble all the time that they fire, instead of kicking with each shot. The view trembles as
// well.
void GunController::DoShakeLocalPosition() {
    const bool trembles = newGunStat && (newGunStat->isShakeOverride != 0 || newGunStat->isSmoothShootIdle);
    if (!trembles) return;
    Vec3 shake;  // in metres; zero while the gun does not fire
    if (!playerController->firingData->IsEnd()) {
        const float time = Time::Now() * newGunStat->shakeOverrideFrequency;
        // 1 for a gun with 60 milliseconds between two shots. A slower gun has a larger value.
        const float pace = static_cast<float>(fireRate) / 60;
        // Each axis reads a row of its own from the noise.
        const float row = newGunStat->shakeOverrideFrequency * pace;
        shake = Vec3{Swing(0, time), Swing(row, time * pace), Swing(2 * row, time * pace)} *
                newGunStat->shakeOverrideAmplitude;
    }
    // Each frame takes this part of the way that is left. The faster a gun fires, the faster it follows.
    const float share = Clamp01(Time::Delta() * 3000 / static_cast<float>(fireRate));
    if (!newGunStat->isSmoothShootIdle)
        Object().SetLocalPosition(
            Lerp(Object().LocalPosition(), shake * newGunStat->GunShakeMultiple, share));
    SceneObject& view = playerController->mainCamera->Object();
    // The view turns by 100 degrees for each metre of `shake`.
    const Rotation shaken = CameraController->DefaultCameraLocalRot() * Rotation::Euler(shake * 100);
    view.SetLocalTurn(shake == Vec3() ? Slerp(view.LocalTurn(), shaken, share) : shaken);
}

// When the player turns, the gun follows a little later. The heavier it is, the more it lags behind. Up and
// down it lags only a tenth as much as sideways.
void GunController::DoRotateDelay() {
    if (handStatus != TwoHandStatus::Idle || !newGunRotationDelay || kick.IsRunning()) return;
    const Vec2 lag = playerController->CurrentRotVelocity * (newGunRotationDelay->weight * AimFactor());
    Object().SetLocalTurn(
        Slerp(Object().LocalTurn(), Rotation::Look({lag.x, -0.1f * lag.y, 1}), 5 * Time::Delta()));
}

// While the player does nothing with the gun, it sways a little.
void GunController::IdleAnimOverride() {
    const bool rests =
        Is(GUNID::Minigun) ? handStatus != TwoHandStatus::ShootIdle : handStatus == TwoHandStatus::Idle;
    if (!rests || !newGunStat || !newGunStat->isIdle || kick.IsRunning()) return;
    const float calm = AimFactor(), now = Time::Now();
    const auto sway = [&](float frequency, float amplitude) {
        const float lift = Swing(2, frequency * calm * now);
        return Vec3{PerlinNoise(1, frequency * now) - 0.5f, lift * lift, 0} * (amplitude * calm);
    };
    // Two waves make up the swaying position: a slow, small one and a faster, larger one. The gun approaches
    // this position smoothly, so that it does not jump there after a shot.
    Object().SetLocalPosition(
        Lerp(Object().LocalPosition(),
             sway(/*frequency=*/0.5f, /*amplitude=*/0.006f) + sway(/*frequency=*/1, /*amplitude=*/0.01f),
             15 * Time::Delta()));
}

// ---- At each shot

// Throws the gun back. The XM1014, a shotgun, kicks in its own way.
void GunController::Kick() {
    if (!newGunStat) return;
    if (Is(GUNID::XM1014))
        DoOverridePunchShotgunShotAnim();
    else
        DoOverridePunchShotAnim();
}

void GunController::DoOverridePunchShotAnim() {
    if (newGunStat->isShakeOverride == 1) return;  // DoShakeLocalPosition moves this gun
    const float time = Time::Now() * kNoiseSpeed;
    const float focus = playerController->isAds ? kAdsFocusMult : 1;
    noiseSeedRot += kRotSeedInc;
    noiseSeedPos += kPosSeedInc;
    const Vec3 angles = PerlinDir3(noiseSeedRot, time) * (focus * newGunStat->rotationAccuracy);
    const Vec3 backwards = (PerlinDir3(noiseSeedPos, time) * kPosBaseScale - Vec3::Forward() * 2) *
                           (focus * newGunStat->positionAccuracy);
    // The kick lasts until the next shot is due: `fireRate` is the time between two shots, in milliseconds.
    const float seconds = std::max(static_cast<float>(fireRate) / 1000, 0.02f);
    if (!Is(GUNID::RocketLauncher)) return KickTo(backwards, angles, seconds / 3, seconds * 2 / 3);
    // The heavy rocket launcher swings to and fro after a shot.
    constexpr float kSwings = 6, kElasticity = 0.2f;
    const auto swing = [&](Tween::Of what, Vec3 by) {
        return Tween::Punch(Object(), what, by, seconds, ToInt(std::ceil(kSwings / seconds)), kElasticity);
    };
    RestGun();
    kick = Sequence(*this)
               .Append(swing(Tween::Of::Position, backwards))
               .Join(swing(Tween::Of::Angles, angles))
               .Play();
}

void GunController::DoOverridePunchShotgunShotAnim() {
    if (shotgunNoiseSeed == 0) shotgunNoiseSeed = Random::Value() * 100;
    const auto noise = [&](float row) { return Swing(shotgunNoiseSeed + row, Time::Now() * 10); };
    const float focus = playerController->isAds ? 0.5f * ZoomInAccuracyIncrease : 1;
    // In degrees: 4 to 8 upwards, and a little to the side and around the barrel.
    const Vec3 angles{-4 * (std::min(std::abs(noise(0)), 1.0f) + 1), 2 * noise(25), 1.5f * noise(50)};
    // A third of the time until the next shot for each way, out and back.
    const float seconds = static_cast<float>(fireRate) / 3000;
    KickTo(Vec3::Forward() * (Random::Range(-0.35f, -0.25f) * focus), angles * focus, seconds, seconds);
}

// Throws the gun to this pose within `out` seconds, and brings it gently back within `back` seconds.
void GunController::KickTo(Vec3 position, Vec3 angles, float out, float back) {
    const float peak = out / (out + back);
    kick.Kill();
    kick = Tween::Run(*this, out + back, [=, this](float t) {
               const float far = t < peak ? Eased(Ease::OutCirc, t / peak)
                                          : 1 - Eased(Ease::InSine, (t - peak) / (1 - peak));
               Object().SetLocalPosition(position * far);
               Object().SetLocalAngles(angles * far);
           }).Ease(Ease::Linear);
}

void GunController::CameraShakeOverride(float shake, float time, int vibrato) {
    if (!newGunStat) return;
    const float focus = playerController->isAds ? 0.5f * ZoomInAccuracyIncrease : 1;
    animController->CameraShakeOverride(newGunStat->isSmoothShootIdle, shake * focus, time, vibrato);
}

// ---- To the sights and back

void GunController::MoveHandPosition(Vec3 position, Vec3 rotation, float duration) {
    if (!playerController->IsMain()) return;
    handMove.Kill();
    handMove =
        Sequence(*this)
            .Append(Tween::MoveLocal(*handModel, position, duration).Ease(Ease::InOutCubic))
            .Join(Tween::TurnLocal(*handModel, Rotation::Euler(rotation), duration).Ease(Ease::InOutCubic))
            .Play();
}

void GunController::ResetHandPositionTween(float duration) {
    if (gunRecord)
        MoveHandPosition(gunRecord->hlocalPosition, gunRecord->hlocalRotation.EulerAngles(), duration);
}

void GunController::TweenFieldOfView(float degrees, Ease ease) {
    const Ref<Camera> camera = playerController->mainCamera;
    zoom.Kill();
    zoom = Tween::To(
               *camera, [camera] { return camera->FieldOfView(); },
               [camera](float value) { camera->SetFieldOfView(value); }, degrees, 0.1f)
               .Ease(ease);
}

void GunController::RestView() {
    const Ref<Camera>& camera = playerController->mainCamera;
    if (!camera || playerController->isAds) return;
    camera->SetFieldOfView(CameraController->DefaultCameraFov());
    camera->Object().SetLocalPosition(CameraController->DefaultCameraLocalPos());
}

void GunController::ShiftView(float share, float fieldOfView, Vec3 place) {
    // ShareOfFrame gets the part of the way that the view takes in a sixtieth of a second.
    if (!playerController->isAds)
        return CameraController->UpdateFovShift(share, fieldOfView, place, ShareOfFrame(0.02f));
    Camera& camera = *playerController->mainCamera;
    camera.SetFieldOfView(
        Lerp(camera.FieldOfView(), static_cast<float>(playerController->gunADS->ADSFov), ShareOfFrame(0.1f)));
    camera.Object().SetLocalPosition(
        Lerp(camera.Object().LocalPosition(), CameraController->DefaultCameraLocalPos(), ShareOfFrame(0.1f)));
}

}  // namespace Orvale
