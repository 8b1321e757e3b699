#include "battle/kill_cam/last_shot_data.h"

#include "core/list_extensions.h"

namespace Orvale {

DESCRIBE(LastShotData, TotalTimeMove, MuzzleEffectSpeed, NormalizeTimeBulletPosition, SplineCameraPosition,
         SplineCameraLookAt, NormalizeTimeCameraPosition, NormalizeTimeCameraLookAt, AdditionalRotateX,
         AdditionalRotateY, AdditionalRotateZ, CameraFieldOfView, NormalTimeEndPhase, TotalTimeEndPhase,
         SplineCameraPositionEndPhase, NormalizeTimeCameraPositionEndPhase, CameraFieldOfViewEndPhase,
         CameraShake, BeforeLookAtShakePositionModifier, AfterLookAtShakePositionModifier,
         BeforeLookAtShakePositionAmplitude, BeforeLookAtShakePositionFrequency,
         AfterLookAtShakePositionAmplitude, AfterLookAtShakePositionFrequency, ShakeRollAmplitude,
         ShakeRollFrequency, ShakeYawAndPitchAmplitude, ShakeYawAndPitchFrequency, CameraSpin,
         SpinAngleModifier, SpinOffsetModifier, SpinShakeAmplitude, SpinShakeFrequency, DollyZoom, ZoomWidth,
         DistanceOverride, DistanceOverrideModifier)
DESCRIBE(LastShotDataConfig, Type, Prefabs)
DESCRIBE(LastShotDataConfigs, ListLastShotDataConfig, ShortRange)

const LastShotDataConfig& LastShotDataConfigs::GetLastShotDataConfigByType(LastShotType type) const {
    std::vector<const LastShotDataConfig*> ofType;
    for (const LastShotDataConfig& entry : ListLastShotDataConfig)
        if (entry.Type == type) ofType.push_back(&entry);
    return ofType.empty() ? ListLastShotDataConfig.at(0) : *ListExtensions::RandomElement(ofType);
}

}  // namespace Orvale
