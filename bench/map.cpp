// A frame of the idle map with all its flows, dots, passes and the day's watcher, which is more than they
// cost alone; and that it leaves the store alone.
#include "bench/idle_frames.h"
#include "liveops/real_time_controller.h"
#include "liveops/short_time/event_short_time_controller.h"

using namespace Orvale;

namespace {

void IdleMapFrame(benchmark::State& state) {
    bench::GameRun game("passes", R"({"first_time_unlock_quest_pass": 0, "first_time_unlock_raid_pass": 0,
                                      "first_time_unlock_tower_pass": 0})");
    bench::RunIdle(state, game);
}
BENCHMARK(IdleMapFrame)->Unit(benchmark::kMillisecond)->Iterations(3600);

// With its own icons, milestones and energy.
void IdleMapFrameInTheOutbreak(benchmark::State& state) {
    using State = EventShortTimeController::MyState;
    bench::GameRun game("outbreak");
    game.Run(5);
    EventShortTimeController& event = *EventShortTimeController::Instance;
    if (event.CurMyState == State::WatingToNextEvent) {
        RealTimeController& clock = *RealTimeController::Instance;
        clock.SetRealTimeTicks(clock.RealTimeTicks() +
                               (event.Remainingtime() + 1) * engine::TimeSpan::kSecond);
        game.Run(5);
    }
    event.SetMyState(State::InSpecialSpaceEvent);
    bench::RunIdle(state, game);
}
BENCHMARK(IdleMapFrameInTheOutbreak)->Unit(benchmark::kMillisecond)->Iterations(3600);

}  // namespace

BENCHMARK_MAIN();
