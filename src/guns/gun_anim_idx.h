#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The clips of a gun, and of the hands and the camera with it. "ShootIdle" is the loop in the middle of a
// long fire, between "ShootStart" and "ShootEnd". The animation players store each clip under the name of its
// value, so a new name here would leave a clip unfound.
DESCRIBED_ENUM(GunAnimIdx, int, HandIdle = 0, HandShootStart = 1, HandShootIdle = 2, HandShootEnd = 3,
               HandReload = 4, HandThrowGrenadeStart = 5, HandThrowGrenadeIdle = 6, HandThrowGrenadeEnd = 7,
               HandChangeGunUp = 8, HandChangeGunDown = 9, HandShootLeft = 10, HandShootRight = 11,
               handShootUltimate = 12, GunIdle = 13, GunShootStart = 14, GunShootIdle = 15, GunShootEnd = 16,
               GunReload = 17, GunChangeGunUp = 18, GunChangeGunDown = 19, GunShootLeft = 20,
               GunShootRight = 21, GunShootUltimate = 22, ThrowGrenadeStart = 23, ThrowGrenadeIdle = 24,
               ThrowGrenadeEnd = 25, AnimCamShotStart = 27, AnimCamShot = 28, AnimCamShotEnd = 29,
               PlayerDead = 30, Revive = 31)

}  // namespace Orvale
