#include "liveops/event_timer.h"

#include "game/helpers/durations.h"
#include "game/helpers/game_text.h"
#include "liveops/real_time_controller.h"

namespace Orvale {

DESCRIBE(EventTimer, Text)

void EventTimer::CountTo(std::optional<std::int64_t> next, int text) {
    moment = next;
    textId = text;
    shownSecond = 0;
    Object().SetActive(next.has_value());
    if (next) OnFrame();
}

void EventTimer::OnFrame() {
    const std::int64_t now = RealTimeController::Seconds();
    if (!moment || shownSecond == now) return;
    shownSecond = now;
    const std::string timeLeft = DUtil::GetFormatClockFromSeconds(*moment - now);
    Text->SetText(textId ? DUtil::ParseString(textId, timeLeft) : timeLeft);
}

}  // namespace Orvale
