#include "player/camera_controller.h"

#include "battle/camera_slow_motion.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "ui/screens/hud/main_ui_event.h"

namespace Orvale {

using namespace engine;

struct CameraController::Shake {
    float frequency, duration;  // about how many swings a second, and how many seconds
    Curve frequencyCurve, amplitudeCurve;
    Vec3 positionAmplitude, rotationAmplitude;  // metres, and degrees
    bool loops, waitsForKillCam;
};

CameraController::CameraController(Camera& camera, Component& owner)
    : _camera(camera),
      owner(owner),
      _defaultCamFov(camera.FieldOfView()),
      _defaultCameraLocalPos(camera.Object().LocalPosition()),
      _defaultCameraLocalRot(camera.Object().LocalTurn()) {}

void CameraController::StartShakeCamera(float frequency, float amplitude, float duration,
                                        Curve frequencyCurve, Curve amplitudeCurve, bool loop) {
    // An amplitude of 1 moves the view by up to half a metre, and rolls it by up to a quarter of a radian.
    Start({.frequency = frequency,
           .duration = duration,
           .frequencyCurve = std::move(frequencyCurve),
           .amplitudeCurve = std::move(amplitudeCurve),
           .positionAmplitude = Vec3{0.5f, 0.5f, 0} * amplitude,
           .rotationAmplitude = Vec3{0, 0, 0.25f * kDegreesPerRadian} * amplitude,
           .loops = loop,
           .waitsForKillCam = true});
}

void CameraController::StartShakeCameraV2(Curve amplitudeCurve, Vec3 positionAmplitude,
                                          Vec3 rotationAmplitude, float frequency, float duration,
                                          bool loop) {
    Start({.frequency = frequency,
           .duration = duration,
           .frequencyCurve = Curve::Constant(1),
           .amplitudeCurve = std::move(amplitudeCurve),
           .positionAmplitude = positionAmplitude,
           .rotationAmplitude = rotationAmplitude,
           .loops = loop,
           .waitsForKillCam = false});
}

void CameraController::Start(Shake shake) {
    if (IsShaking() || shake.duration <= 0 || !_camera || !owner || !owner->Object().IsActive()) return;
    _shakeCoroutine = owner->StartRoutine(Run(std::make_shared<Shake>(std::move(shake))));
}

Routine<> CameraController::Run(std::shared_ptr<Shake> shake) {
    // The loop waits for the next frame in its header, and so after each `continue`, too.
    for (float elapsed = 0; shake->loops || elapsed < shake->duration; co_await NextFrame()) {
        if (shake->waitsForKillCam && CameraSlowMotion::IsRunning()) continue;
        const float part = Clamp01(elapsed / shake->duration);
        // PerlinNoise is a smooth random curve. The game's time chooses the place on the curve, so no two
        // shakes are the same. As this time is a large factor, the view shakes much faster while
        // `frequencyCurve` rises or falls, and the more so the longer the game has run.
        const float time = shake->frequencyCurve.At(part) * shake->frequency * Time::Now();
        const Vec3 noise =
            (Vec3{PerlinNoise(0, time), PerlinNoise(1, time), PerlinNoise(2, time)} * 2 - Vec3::One()) *
            shake->amplitudeCurve.At(part);
        TakeOffsetBack();
        SceneObject& view = _camera->Object();
        offset = noise * shake->positionAmplitude;
        shakenTo = view.LocalPosition() + offset;
        view.SetLocalPosition(shakenTo);
        view.SetLocalTurn(_defaultCameraLocalRot * Rotation::Euler(noise * shake->rotationAmplitude));
        elapsed += Time::Delta();
    }
    TakeOffsetBack();
}

void CameraController::StopShaking() {
    if (!IsShaking()) return;
    _shakeCoroutine.Stop();
    TakeOffsetBack();
}

// The last frame's shake has put the camera at `shakenTo`. Other code, such as that of the gun, may have
// moved the camera along some axes since then. On these axes the position no longer contains the offset, and
// this function leaves it as it is.
void CameraController::TakeOffsetBack() {
    SceneObject& view = _camera->Object();
    Vec3 position = view.LocalPosition();
    for (float Vec3::*axis : {&Vec3::x, &Vec3::y, &Vec3::z})
        if (position.*axis == shakenTo.*axis) position.*axis -= offset.*axis;
    offset = {};
    view.SetLocalPosition(position);
    view.SetLocalTurn(_defaultCameraLocalRot);
}

void CameraController::SetDefaultCameraLocalPos(Vec3 place) {
    _defaultCameraLocalPos = place;
    _camera->Object().SetLocalPosition(place);
}

void CameraController::UpdateFovShift(float directionSpeed, float targetFov, Vec3 targetLocalPosition,
                                      float smoothSpeed) {
    // While the HUD's controls are hidden, other code moves the camera, for example for a boss's entrance.
    if (const auto hud = MainUIEvent::Current(); hud && !hud->ControllUI()->IsActive()) return;
    const float wantedFov = Lerp(_defaultCamFov, targetFov, directionSpeed);
    _camera->SetFieldOfView(Lerp(_camera->FieldOfView(), wantedFov, smoothSpeed));
    SceneObject& view = _camera->Object();
    const Vec3 wantedPosition = Lerp(_defaultCameraLocalPos, targetLocalPosition, directionSpeed);
    // The camera moves four times as quickly as it zooms.
    view.SetLocalPosition(Lerp(view.LocalPosition(), wantedPosition, 4 * smoothSpeed));
}

}  // namespace Orvale
