#pragma once

#include "engine/animation/curve.h"
#include "engine/scene/component.h"

namespace engine {
class Camera;
}

namespace Orvale {

// Shakes the player's camera, and zooms and moves it for special guns. Only one shake runs at a time, and a
// new one is ignored until the old one has ended: call StopShaking first.
class CameraController {
public:
    // The shakes run as routines of `owner`, so they end when `owner` does.
    CameraController(engine::Camera& camera, engine::Component& owner);

    // The curves multiply the frequency and the amplitude. They are read from 0 to 1 while `duration` seconds
    // pass. A shake that loops then goes on with the curves' last values until StopShaking.
    //
    // The first function always shakes the view sideways, up and down, and in a roll. With V2, the caller
    // sets the strength for each axis, in metres and degrees. V2 also goes on during the kill-cam, where the
    // other shake pauses.
    void StartShakeCamera(float frequency, float amplitude, float duration, engine::Curve frequencyCurve,
                          engine::Curve amplitudeCurve, bool loop);
    void StartShakeCameraV2(engine::Curve amplitudeCurve, engine::Vec3 positionAmplitude,
                            engine::Vec3 rotationAmplitude, float frequency, float duration, bool loop);
    void StopShaking();
    bool IsShaking() const { return _shakeCoroutine.IsRunning(); }

    // Call this in each frame to zoom and move the camera smoothly. Neither argument called "speed" is one:
    // - `directionSpeed` says where the camera shall go: 0 is its default view, and 1 the target view.
    // - `smoothSpeed` is the share of the remaining way that the camera goes in this call.
    void UpdateFovShift(float directionSpeed, float targetFov, engine::Vec3 targetLocalPosition,
                        float smoothSpeed);
    void SetDefaultCam(float fieldOfView) { _defaultCamFov = fieldOfView; }  // in degrees
    // Moves the camera to `place` at once. When guns or bosses have moved the camera, they bring it back to
    // this place afterwards.
    void SetDefaultCameraLocalPos(engine::Vec3 place);

    float DefaultCameraFov() const { return _defaultCamFov; }
    engine::Vec3 DefaultCameraLocalPos() const { return _defaultCameraLocalPos; }
    engine::Rotation DefaultCameraLocalRot() const { return _defaultCameraLocalRot; }

private:
    struct Shake;
    void Start(Shake shake);
    engine::Routine<> Run(std::shared_ptr<Shake> shake);
    void TakeOffsetBack();  // undoes what the shake did to the camera in the last frame

    engine::Ref<engine::Camera> _camera;
    engine::Ref<engine::Component> owner;
    engine::RoutineHandle _shakeCoroutine;
    float _defaultCamFov;
    engine::Vec3 _defaultCameraLocalPos;
    engine::Rotation _defaultCameraLocalRot;
    // What the shake added to the camera's place in the last frame, and the place that resulted.
    engine::Vec3 offset, shakenTo;
};

}  // namespace Orvale
