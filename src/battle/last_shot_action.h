#pragma once

#include "guns/gun_controller.h"
#include "player/player_controller.h"

namespace Orvale {

// The kill-cam's bullet and cameras. There are none yet.
class LastShotAction {
public:
    static constexpr float ShortRange = 14;  // of a shotgun

    static bool CanTriggerLastShot(const PlayerController& player, engine::Vec3 pointHit) {
        return !player.gun->Is(GunType::ShotGun) || Distance(player.gun->OBFire().Parent()->Position(), pointHit) <= ShortRange;
    }
};

}  // namespace Orvale
