#include "battle/kill_cam/last_shot_data.h"

namespace Orvale {

DESCRIBE(LastShotData, TotalTimeMove, MuzzleEffectSpeed, NormalizeTimeBulletPosition, SplineCameraPosition,
         SplineCameraLookAt, NormalizeTimeCameraPosition, NormalizeTimeCameraLookAt, AdditionalRotateX,
         AdditionalRotateY, AdditionalRotateZ, CameraFieldOfView, NormalTimeEndPhase, TotalTimeEndPhase,
         SplineCameraPositionEndPhase, NormalizeTimeCameraPositionEndPhase, CameraFieldOfViewEndPhase,
         TimescaleAfterHit, CameraShake, BeforeLookAtShakePositionModifier, AfterLookAtShakePositionModifier,
         BeforeLookAtShakePositionAmplitude, BeforeLookAtShakePositionFrequency,
         AfterLookAtShakePositionAmplitude, AfterLookAtShakePositionFrequency, ShakeRollAmplitude,
         ShakeRollFrequency, ShakeYawAndPitchAmplitude, ShakeYawAndPitchFrequency, CameraSpin,
         SpinAngleModifier, SpinOffsetModifier, SpinShakeAmplitude, SpinShakeFrequency, DollyZoom, ZoomWidth,
         DistanceOverride, DistanceOverrideModifier)

bool LastShotData::IsPlayable() const {
    constexpr float kRounding = 1e-4f;  // seconds
    const bool hasSplines =
        SplineCameraPosition && (SplineCameraLookAt || DistanceOverride) && SplineCameraPositionEndPhase;
    // Without a flight the progress is always 1. With a larger NormalTimeEndPhase the end phase would
    // never begin.
    const bool reachesEndPhase = TotalTimeMove > 0 || NormalTimeEndPhase <= 1;
    return hasSplines && reachesEndPhase && TotalTimeEndPhase >= FlightInEndPhase() - kRounding;
}

engine::Vec3 LastShotData::GetCameraPositionByNormalize(float t) const {
    return SplineCameraPosition->PositionAt(NormalizeTimeCameraPosition.At(t));
}

engine::Vec3 LastShotData::GetCameraLookAtByNormalize(float t) const {
    return SplineCameraLookAt->PositionAt(NormalizeTimeCameraLookAt.At(t));
}

engine::Vec3 LastShotData::GetAdditionalRotateByNormalize(float t) const {
    return {AdditionalRotateX.At(t), AdditionalRotateY.At(t), AdditionalRotateZ.At(t)};
}

engine::Vec3 LastShotData::GetCameraPositionEndPhaseByNormalize(float t) const {
    return SplineCameraPositionEndPhase->PositionAt(NormalizeTimeCameraPositionEndPhase.At(t));
}

}  // namespace Orvale
