#include "meta/boxes/refilling_stock.h"

#include <algorithm>

#include "game/helpers/limit_end.h"
#include "game/server_config_manager.h"
#include "liveops/short_time/event_short_time_controller.h"

namespace Orvale {

using namespace engine;

namespace {

std::optional<DateTime> ServerTimeIfKnown() {
    const auto& clock = ServerConfigManager::instance();
    return clock->HaveServerTime ? std::optional(clock->Now()) : std::nullopt;
}

}  // namespace

TimeSpan RefillingStock::Interval() const {
    return TimeSpan((EventShortTimeController::IsInSpecialSpace() ? minutesInEvent : minutes) *
                    TimeSpan::kMinute);
}

int RefillingStock::Left() const { return std::clamp(count.Get(), 0, cap); }

// Adds one for each whole interval that has passed since `since`, and moves `since` on by these intervals.
void RefillingStock::Refill() const {
    const auto now = ServerTimeIfKnown();
    auto start = since.Get();
    if (!now) return;
    // A start in the future was saved while a clock was wrong.
    if (!start || LimitStart(*start, *now)) return since.Set(now);
    // The interval of a full stock begins with the next `Take`. So nothing has to be saved while the stock
    // stays full.
    if (Left() == cap) return;
    const std::int64_t due = (*now - *start).ticks / Interval().ticks;
    if (due < 1) return;
    count.Set(static_cast<int>(std::min<std::int64_t>(Left() + due, cap)));
    since.Set(*start + TimeSpan(due * Interval().ticks));
}

void RefillingStock::Take() const {
    // Without a server time this stores no start, and the next `Refill` that knows the time begins the
    // interval.
    if (Left() == cap) since.Set(ServerTimeIfKnown());
    count.Set(std::max(Left() - 1, 0));
}

std::optional<TimeSpan> RefillingStock::UntilNext() const {
    const auto now = ServerTimeIfKnown(), start = since.Get();
    if (!now || !start) return std::nullopt;
    return Left() == cap ? Interval() : std::max(Interval() - (*now - std::min(*start, *now)), TimeSpan());
}

}  // namespace Orvale
