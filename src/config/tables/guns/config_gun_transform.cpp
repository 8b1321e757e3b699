/*
 * Describes the columns of three tables about the feel of guns. The lookups are in the base
 * template that these tables share, where a gun's id finds its row and id 0 finds the default.
 */
#include "config/tables/guns/config_gun_transform.h"

namespace Orvale {

DESCRIBE(GunTransformRecord, gunId, ADSFov, adsPositionX, adsPositionY, adsPositionZ, adsRotationX,
         adsRotationY, adsRotationZ, activeCrosshair, IDSfxActiveADS, IDSfxDeactiveADS)
DESCRIBE(GunRotationDelay, gunId, gunName, weight)
DESCRIBE(GunReworkNewStatRecord, gunId, gunName, rotationAccuracy, positionAccuracy, cameraShakeRate,
         cameraShakeVibrato, isShakeOverride, shakeOverrideAmplitude, shakeOverrideFrequency,
         GunShakeMultiple, isIdle, isSmoothShootIdle, crosshairMaxSize, crosshairRecoverAmplify,
         shotsToMaxCrosshairSize)
CONFIG_TABLE(ConfigGunTransform)
CONFIG_TABLE(ConfigGunRotationDelay)
CONFIG_TABLE(ConfigGunReworkNewStat)

}  // namespace Orvale
