#include "ui/parts/countdown.h"

#include <utility>

#include "engine/data/wall_clock.h"
#include "game/helpers/durations.h"

namespace Orvale {

DESCRIBE(Countdown)

auto Countdown::UntilDevice(engine::DateTime end) -> Left {
    return [end] { return std::optional(end - engine::WallClock::Now()); };
}

Countdown& Countdown::On(engine::Label& label) { return *label.Object().GetOrAdd<Countdown>(); }

void Countdown::Start(Rule next) {
    rule = std::move(next);
    Write();
}

void Countdown::OnFrame() {
    if (!rule.left || Write()) return;
    if (const auto onEnd = std::exchange(rule, {}).onEnd) onEnd();
}

bool Countdown::Write() {
    const auto left = rule.left();
    const std::int64_t ticks = left ? left->ticks : 0;
    if (left && ticks <= 0) return false;
    Get<engine::Label>()->SetText(!left       ? "-- : -- : --"
                                  : rule.form ? rule.form(ticks)
                                              : DUtil::TimeToStringFull(ticks));
    return true;
}

}  // namespace Orvale
