#pragma once

#include <functional>

#include "engine/core/enum_info.h"

namespace Orvale {

class GunController;

// What the player's hands are doing. In ShootIdle they hold a gun that goes on firing.
DESCRIBED_ENUM(TwoHandStatus, int, None = 0, BringGunUp = 1, Idle = 2, ShootStart = 3, ShootIdle = 4,
               ShootEnd = 5, Reloading = 6, TakeGunDownChangeGun = 7, PlayerDead = 8, Revive = 9)

// A change of the hands' status. The clips of the new status start at once. The status itself changes after
// `delayTime` seconds, and then the callback is called.
struct SetStatusEvent {
    SetStatusEvent(TwoHandStatus status = TwoHandStatus::None, float delay = 0,
                   std::function<void()> callback = {})
        : stt(status), delayTime(delay), callback(std::move(callback)) {}

    TwoHandStatus stt;  // the new status
    float delayTime;
    std::function<void()> callback;
};

}  // namespace Orvale
