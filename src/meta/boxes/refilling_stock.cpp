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

void RefillingStock::Refill() const {
    const auto now = ServerTimeIfKnown();
    auto start = since.Get();
    if (!now) return;
    if (!start || LimitStart(*start, *now)) return since.Set(now);
    if (Left() == cap) return;  // its interval begins with the next `Take`, so an idle map writes nothing
    const std::int64_t due = (*now - *start).ticks / Interval().ticks;
    if (due < 1) return;
    count.Set(static_cast<int>(std::min<std::int64_t>(Left() + due, cap)));
    since.Set(*start + TimeSpan(due * Interval().ticks));
}

void RefillingStock::Take() const {
    if (Left() == cap) since.Set(ServerTimeIfKnown());  // unknown: `Refill` begins the interval later
    count.Set(std::max(Left() - 1, 0));
}

std::optional<TimeSpan> RefillingStock::UntilNext() const {
    const auto now = ServerTimeIfKnown(), start = since.Get();
    if (!now || !start) return std::nullopt;
    return Left() == cap ? Interval() : std::max(Interval() - (*now - std::min(*start, *now)), TimeSpan());
}

}  // namespace Orvale
