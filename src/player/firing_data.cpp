#include "player/firing_data.h"

#include <algorithm>

#include "game/time_scale_manager.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "ui/screens/hud/main_ui_event.h"

namespace Orvale {

void FiringData::UpdateCountFireRate(PlayerController& player) {
    // The gun was ready in the last frame, but did not fire. The time that was carried over (see below) would
    // make the next interval too short, so SetEnd sets it to 0.
    if (IsEnd()) return SetEnd();
    countFireRate += TimeScaleManager::ScaleDeltaTime();
    const auto interval = static_cast<float>(player.gun->fireRate);  // milliseconds between two shots
    if (countFireRate * 1000 < interval) return;
    // Frames seldom end exactly with the interval. The time beyond it counts for the next interval if the
    // player fires in this frame, so that a gun fires equally often at every frame rate.
    countFireRate = std::min(countFireRate - interval / 1000, interval / 1000);
    countFireRateState = eCountFireRate::End;
    // Other code may have released the trigger while the finger stayed on the fire button. The finger then
    // presses it again.
    const auto hud = MainUIEvent::Current();
    if (!player.IsMain() || player.isLocked || !hud || !hud->pressed) return;
    isFireBtnPressed = true;
    hud->SimulateFireButtonFressed(true, player);
}

}  // namespace Orvale
