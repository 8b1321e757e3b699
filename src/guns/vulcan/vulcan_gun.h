#pragma once

#include "guns/gun_base.h"

namespace Orvale {

// The minigun that turns enemies to stone. No gun is one yet.
class VulcanGun : public GunBase {
    DESCRIBED(GunBase)
public:
    // In a kill-cam it holds back, and is told when the camera leaves.
    void ForcedSetZombieState(ZombieBase& zombie);
};

}  // namespace Orvale
