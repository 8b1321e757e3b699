#pragma once

#include <vector>

#include "engine/animation/curve.h"
#include "engine/animation/spline.h"
#include "engine/scene/template.h"

namespace Orvale {

DESCRIBED_ENUM(LastShotType, int, Normal = 0, ShortRange = 1, NormalLastZombie = 2, ShortRangeLastZombie = 3,
               VulcanNormal = 4, VulcanShortRange = 5, VulcanLastZombie = 6)

// How one kill-cam is filmed. Its template travels with the bullet. Curves run from 0 to 1 over the flight,
// or over the end phase; times are real seconds.
class LastShotData : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Curve = engine::Curve;
    using Vec3 = engine::Vec3;

    float GetBulletPositionByNormalize(float t) const { return NormalizeTimeBulletPosition.At(t); }
    Vec3 GetCameraPositionByNormalize(float t) const {
        return SplineCameraPosition->PositionAt(NormalizeTimeCameraPosition.At(t));
    }
    Vec3 GetCameraLookAtByNormalize(float t) const {
        return SplineCameraLookAt->PositionAt(NormalizeTimeCameraLookAt.At(t));
    }
    Vec3 GetAdditionalRotateByNormalize(float t) const {
        return {AdditionalRotateX.At(t), AdditionalRotateY.At(t), AdditionalRotateZ.At(t)};
    }
    Vec3 GetCameraPositionEndPhaseByNormalize(float t) const {
        return SplineCameraPositionEndPhase->PositionAt(NormalizeTimeCameraPositionEndPhase.At(t));
    }
    float ProgressAt(float seconds) const { return TotalTimeMove > 0 ? seconds / TotalTimeMove : 0; }
    float FlightInEndPhase() const { return TotalTimeMove * (1 - NormalTimeEndPhase); }  // seconds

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

struct LastShotDataConfig {
    DESCRIBED_RECORD()
    LastShotType Type = LastShotType::Normal;
    std::vector<engine::TemplateRef> Prefabs;  // each with a LastShotData
};

class LastShotDataConfigs : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    const LastShotDataConfig& GetLastShotDataConfigByType(
        LastShotType type) const;  // any of that type, else the first

    std::vector<LastShotDataConfig> ListLastShotDataConfig;
    float ShortRange = 14;  // metres; also as far as a shotgun's kill is shown
};

}  // namespace Orvale
