#include "engine/services/time_service.h"

#include "engine/core/frame_loop.h"
#include "engine/core/timer.h"
#include "engine/data/wall_clock.h"
#include "engine/host/script_target.h"

namespace engine {

DESCRIBE(TimeService, delay, answers, fails, SetDate, PassDays)
// Scripts can use the members in the service's DESCRIBE list.
static const ScriptTarget timeInScripts([] { return &TimeService::Current(); });

void TimeService::Ask(std::function<void(std::optional<DateTime>)> onAnswer) {
    if (!answers) return;
    Timer::AfterReal(delay, [onAnswer = std::move(onAnswer), lead = lead, fails = fails] {
        onAnswer(fails ? std::nullopt : std::optional(WallClock::Now() + lead));
    });
}

void TimeService::SetDate(const std::string& date) {
    const auto wanted = DateTime::Parse(date);
    if (!wanted) throw Error("\"" + date + "\" is not a date; write it like 2025-03-01 or 2025-03-01 18:30");
    lead = *wanted - WallClock::Now();
}

// After a pause the game asks for the time anew, so the days pass during a pause.
void TimeService::PassDays(double days) {
    FrameLoop::TellPause(true);
    if (WallClock::IsSet())
        WallClock::Advance(TimeSpan::FromDays(days));
    else
        lead = lead + TimeSpan::FromDays(days);
    FrameLoop::TellPause(false);
}

}  // namespace engine
