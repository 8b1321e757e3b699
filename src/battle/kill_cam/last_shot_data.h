#pragma once

#include "engine/animation/curve.h"
#include "engine/animation/spline.h"
#include "engine/scene/component.h"

namespace Orvale {

// How one kill-cam is filmed. Its template travels with the bullet. Curves run from 0 to 1 over the flight,
// or over the end phase; times are real seconds.
class LastShotData : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Curve = engine::Curve;
    using Vec3 = engine::Vec3;

    bool IsPlayable() const;  // it has its splines, and the bullet arrives within the end phase
    float FlightInEndPhase() const { return TotalTimeMove * (1 - NormalTimeEndPhase); }  // seconds

    // ---- By the progress of the flight, or of the end phase
    float GetBulletPositionByNormalize(float t) const { return NormalizeTimeBulletPosition.At(t); }
    Vec3 GetCameraPositionByNormalize(float t) const;
    Vec3 GetCameraLookAtByNormalize(float t) const;
    Vec3 GetAdditionalRotateByNormalize(float t) const;
    float GetCameraFieldOfViewByNormalize(float t) const { return CameraFieldOfView.At(t); }
    Vec3 GetCameraPositionEndPhaseByNormalize(float t) const;
    float GetCameraFieldOfViewEndPhaseByNormalize(float t) const { return CameraFieldOfViewEndPhase.At(t); }
    float GetTimescaleAfterHitByNormalize(float t) const { return TimescaleAfterHit.At(t); }

    // ---- By seconds
    float ProgressAt(float s) const { return TotalTimeMove != 0 ? s / TotalTimeMove : 0; }
    float GetBulletPositionByTime(float s) const { return GetBulletPositionByNormalize(ProgressAt(s)); }
    Vec3 GetCameraPositionByTime(float s) const { return GetCameraPositionByNormalize(ProgressAt(s)); }
    Vec3 GetCameraLookAtByTime(float s) const { return GetCameraLookAtByNormalize(ProgressAt(s)); }
    Vec3 GetAdditionalRotateByTime(float s) const { return GetAdditionalRotateByNormalize(ProgressAt(s)); }
    float GetCameraFieldOfViewByTime(float s) const { return GetCameraFieldOfViewByNormalize(ProgressAt(s)); }
    float GetTimescaleAfterHitByTime(float s) const { return TimescaleAfterHit.At(s); }

    // ---- The flight
    float TotalTimeMove = 0, MuzzleEffectSpeed = 0;
    Curve NormalizeTimeBulletPosition;
    engine::Ref<engine::Spline> SplineCameraPosition, SplineCameraLookAt;
    Curve NormalizeTimeCameraPosition = Curve::EaseInOut(), NormalizeTimeCameraLookAt = Curve::EaseInOut();
    Curve AdditionalRotateX, AdditionalRotateY, AdditionalRotateZ;
    Curve CameraFieldOfView = Curve::Constant(60);

    // ---- The end phase, around the target. It begins at this progress of the flight.
    float NormalTimeEndPhase = 1, TotalTimeEndPhase = 1;
    engine::Ref<engine::Spline> SplineCameraPositionEndPhase;
    Curve NormalizeTimeCameraPositionEndPhase = Curve::EaseInOut();
    Curve CameraFieldOfViewEndPhase = Curve::Constant(60);
    Curve TimescaleAfterHit = Curve::Constant(1.2f);  // unused: LastShotAction's own values hold

    // ---- What the flight may have on top
    bool CameraShake = false;
    Curve BeforeLookAtShakePositionModifier = Curve::EaseInOut(),
          AfterLookAtShakePositionModifier = Curve::EaseInOut();
    Vec3 BeforeLookAtShakePositionAmplitude = Vec3::One() * 0.5f,
         BeforeLookAtShakePositionFrequency = Vec3::One() * 0.25f;
    Vec3 AfterLookAtShakePositionAmplitude = Vec3::One() * 0.25f,
         AfterLookAtShakePositionFrequency = Vec3::One() * 0.5f;
    Curve ShakeRollAmplitude = Curve::Constant(45), ShakeRollFrequency = Curve::Constant(0.125f);
    Curve ShakeYawAndPitchAmplitude = Curve::Constant(0.25f), ShakeYawAndPitchFrequency = Curve::Constant(5);

    bool CameraSpin = false;  // it circles its line of sight
    Curve SpinAngleModifier = Curve::EaseInOut(0, 360), SpinOffsetModifier = Curve::EaseInOut(0, 0.5f);
    float SpinShakeAmplitude = 90, SpinShakeFrequency = 1;

    bool DollyZoom = false;  // so many metres stay in view
    Curve ZoomWidth = Curve::EaseInOut(1, 3);

    bool DistanceOverride = false;  // it keeps this far from the bullet, and looks at it
    Curve DistanceOverrideModifier = Curve::Constant(1);
};

}  // namespace Orvale
