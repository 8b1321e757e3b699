/*
 * Writes the time until midnight into the label each frame, by the server's clock or the device's.
 */
#include "unused/ui/parts/end_day_countdown.h"

#include "engine/data/wall_clock.h"
#include "game/server_config_manager.h"
#include "ui/resource_string_controller.h"

namespace Orvale {

DESCRIBE(EndDayCountdown, useServerTime, txtCountdown)

void EndDayCountdown::OnFrame() {
    constexpr int kHoursAndMinutes = 102111;
    // Until the server's time is known a placeholder stands in, rather than a countdown by the
    // device's clock.
    if (useServerTime && !ServerConfigManager::instance()->HaveServerTime) {
        txtCountdown->SetText("-- : -- : --");
        return;
    }
    const engine::DateTime now =
        useServerTime ? ServerConfigManager::instance()->Now() : engine::WallClock::Now();
    // At 21:30 this leaves 2 hours and 30 minutes; the text gets no seconds.
    const engine::TimeSpan left(engine::TimeSpan::kDay - now.TimeOfDay().ticks);
    txtCountdown->SetText(engine::Format(ResourceStringController::GetLocalizedString(kHoursAndMinutes),
                                         left.Hours(), left.Minutes()));
}

}  // namespace Orvale
