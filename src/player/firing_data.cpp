#include "player/firing_data.h"

#include <algorithm>

#include "game/time_scale_manager.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "ui/screens/hud/main_ui_event.h"

namespace Orvale {

void FiringData::UpdateCountFireRate(PlayerController& player) {
    if (IsEnd()) return SetEnd();
    countFireRate += TimeScaleManager::ScaleDeltaTime();
    const auto interval = static_cast<float>(player.gun->fireRate);
    if (countFireRate * 1000 < interval) return;
    // What the frame was too long counts for the next shot, if that is fired now: any frame rate gives the
    // gun's own.
    countFireRate = std::min(countFireRate - interval / 1000, interval / 1000);
    countFireRateState = eCountFireRate::End;
    // A finger that is still on the button pulls the trigger again, whatever has let go of it meanwhile.
    const auto hud = MainUIEvent::Current();
    if (!player.IsMain() || player.isLocked || !hud || !hud->pressed) return;
    isFireBtnPressed = true;
    hud->SimulateFireButtonFressed(true, player);
}

}  // namespace Orvale
