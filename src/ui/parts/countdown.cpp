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
    const bool isOver = rule.left && !Write();
    if (!isOver) return;
    // The callback may start the next countdown, so the old rule is removed before.
    const Rule ended = std::exchange(rule, {});
    if (ended.onEnd) ended.onEnd();
}

bool Countdown::Write() {
    const auto timeLeft = rule.left();
    const std::int64_t ticks = timeLeft ? timeLeft->ticks : 0;
    if (timeLeft && ticks <= 0) return false;
    Get<engine::Label>()->SetText(!timeLeft   ? "-- : -- : --"
                                  : rule.form ? rule.form(ticks)
                                              : DUtil::TimeToStringFull(ticks));
    return true;
}

}  // namespace Orvale
