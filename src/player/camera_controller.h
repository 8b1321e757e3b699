#pragma once

#include "engine/animation/curve.h"
#include "engine/scene/component.h"

namespace engine {
class Camera;
}

namespace Orvale {

// Shakes the player's camera, and shifts its view for special guns. One shake runs at a time: stop the old
// one before you start another.
class CameraController {
public:
    // Shakes are routines of `owner`, and end with it.
    CameraController(engine::Camera& camera, engine::Component& owner);

    // The curves run from 0 to 1 over the duration.
    void StartShakeCamera(float frequency, float amplitude, float duration, engine::Curve frequencyCurve,
                          engine::Curve amplitudeCurve, bool loop);
    void StartShakeCameraV2(engine::Curve amplitudeCurve, engine::Vec3 positionAmplitude,
                            engine::Vec3 rotationAmplitude, float frequency, float duration, bool loop);
    void StopShaking();
    bool IsShaking() const { return _shakeCoroutine.IsRunning(); }

    // One frame's step towards the share `directionSpeed` of the way from the defaults to the targets.
    void UpdateFovShift(float directionSpeed, float targetFov, engine::Vec3 targetLocalPosition,
                        float smoothSpeed);
    void SetDefaultCam(float fieldOfView) { _defaultCamFov = fieldOfView; }
    // Takes the view there at once. Whoever brings it home later brings it to this place.
    void SetDefaultCameraLocalPos(engine::Vec3 place);

    float DefaultCameraFov() const { return _defaultCamFov; }
    engine::Vec3 DefaultCameraLocalPos() const { return _defaultCameraLocalPos; }
    engine::Rotation DefaultCameraLocalRot() const { return _defaultCameraLocalRot; }

private:
    struct Shake;
    void Start(Shake shake);
    engine::Routine<> Run(std::shared_ptr<Shake> shake);
    void TakeOffsetBack();

    engine::Ref<engine::Camera> _camera;
    engine::Ref<engine::Component> owner;
    engine::RoutineHandle _shakeCoroutine;
    float _defaultCamFov;
    engine::Vec3 _defaultCameraLocalPos;
    engine::Rotation _defaultCameraLocalRot;
    engine::Vec3 offset, shakenTo;  // of the last frame
};

}  // namespace Orvale
