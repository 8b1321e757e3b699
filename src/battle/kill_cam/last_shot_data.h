#pragma once

#include "engine/animation/curve.h"
#include "engine/animation/spline.h"
#include "engine/scene/component.h"

namespace Orvale {

// One film of a kill-cam: how the bullet flies, and where the camera is and looks. LastShotAction plays a
// copy of it, which moves with the bullet. Curves run from 0 to 1 over the flight or over the end phase.
// Times are real seconds.
class LastShotData : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Curve = engine::Curve;
    using Vec3 = engine::Vec3;

    bool IsPlayable() const;  // all splines are there, and the bullet arrives before the end phase is over
    float FlightInEndPhase() const { return TotalTimeMove * (1 - NormalTimeEndPhase); }  // seconds

    // ---- Values at the progress `t` of the flight, or of the end phase, from 0 to 1
    float GetBulletPositionByNormalize(float t) const { return NormalizeTimeBulletPosition.At(t); }
    Vec3 GetCameraPositionByNormalize(float t) const;
    Vec3 GetCameraLookAtByNormalize(float t) const;
    Vec3 GetAdditionalRotateByNormalize(float t) const;
    float GetCameraFieldOfViewByNormalize(float t) const { return CameraFieldOfView.At(t); }
    Vec3 GetCameraPositionEndPhaseByNormalize(float t) const;
    float GetCameraFieldOfViewEndPhaseByNormalize(float t) const { return CameraFieldOfViewEndPhase.At(t); }
    float GetTimescaleAfterHitByNormalize(float t) const { return TimescaleAfterHit.At(t); }  // unused

    // ---- The same values, `s` seconds after the flight began. Only tests use these functions.
    float ProgressAt(float s) const { return TotalTimeMove != 0 ? s / TotalTimeMove : 0; }
    float GetBulletPositionByTime(float s) const { return GetBulletPositionByNormalize(ProgressAt(s)); }
    Vec3 GetCameraPositionByTime(float s) const { return GetCameraPositionByNormalize(ProgressAt(s)); }
    Vec3 GetCameraLookAtByTime(float s) const { return GetCameraLookAtByNormalize(ProgressAt(s)); }
    Vec3 GetAdditionalRotateByTime(float s) const { return GetAdditionalRotateByNormalize(ProgressAt(s)); }
    float GetCameraFieldOfViewByTime(float s) const { return GetCameraFieldOfViewByNormalize(ProgressAt(s)); }
    float GetTimescaleAfterHitByTime(float s) const { return TimescaleAfterHit.At(s); }

    // ---- The flight
    float TotalTimeMove = 0, MuzzleEffectSpeed = 0;  // seconds of the flight; the pace of the muzzle flash
    Curve NormalizeTimeBulletPosition;               // how far the bullet has flown, from 0 to 1
    // The camera flies along the first spline, and looks at a point that moves along the second. The two
    // curves say where on the splines they are, from 0 to 1.
    engine::Ref<engine::Spline> SplineCameraPosition, SplineCameraLookAt;
    Curve NormalizeTimeCameraPosition = Curve::EaseInOut(), NormalizeTimeCameraLookAt = Curve::EaseInOut();
    // Degrees by which the camera is turned further.
    Curve AdditionalRotateX, AdditionalRotateY, AdditionalRotateZ;
    Curve CameraFieldOfView = Curve::Constant(60);

    // ---- The end phase, in which the camera swings round the target
    float NormalTimeEndPhase = 1;  // the progress of the flight at which the end phase begins
    float TotalTimeEndPhase = 1;   // seconds
    engine::Ref<engine::Spline> SplineCameraPositionEndPhase;
    Curve NormalizeTimeCameraPositionEndPhase = Curve::EaseInOut();
    Curve CameraFieldOfViewEndPhase = Curve::Constant(60);
    Curve TimescaleAfterHit = Curve::Constant(1.2f);  // unused: LastShotAction has the time scale after a hit

    // ---- Additional movements of the camera during the flight. Each has a switch.
    // Shakes the camera's position twice in each frame, before and after the camera turns to the point at
    // which it looks. Then the camera's rotation is shaken.
    // `…Modifier` is the strength at each moment, `…Amplitude` is in metres or degrees, `…Frequency` in
    // swings a second.
    bool CameraShake = false;
    Curve BeforeLookAtShakePositionModifier = Curve::EaseInOut(),
          AfterLookAtShakePositionModifier = Curve::EaseInOut();
    Vec3 BeforeLookAtShakePositionAmplitude = Vec3::One() * 0.5f,
         BeforeLookAtShakePositionFrequency = Vec3::One() * 0.25f;
    Vec3 AfterLookAtShakePositionAmplitude = Vec3::One() * 0.25f,
         AfterLookAtShakePositionFrequency = Vec3::One() * 0.5f;
    Curve ShakeRollAmplitude = Curve::Constant(45), ShakeRollFrequency = Curve::Constant(0.125f);
    Curve ShakeYawAndPitchAmplitude = Curve::Constant(0.25f), ShakeYawAndPitchFrequency = Curve::Constant(5);

    // Moves the camera on a circle around its line of sight: by an angle in degrees, with an offset in
    // metres.
    bool CameraSpin = false;
    Curve SpinAngleModifier = Curve::EaseInOut(0, 360), SpinOffsetModifier = Curve::EaseInOut(0, 0.5f);
    float SpinShakeAmplitude = 90, SpinShakeFrequency = 1;  // shakes the angle: degrees; swings a second

    // Chooses the field of view so that `ZoomWidth` metres fit into the picture at the bullet's distance.
    bool DollyZoom = false;
    Curve ZoomWidth = Curve::EaseInOut(1, 3);

    // The camera looks at the bullet and keeps this many metres away, instead of following
    // SplineCameraLookAt.
    bool DistanceOverride = false;
    Curve DistanceOverrideModifier = Curve::Constant(1);
};

}  // namespace Orvale
