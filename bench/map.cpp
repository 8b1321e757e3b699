// A frame of the idle map with all its flows, dots and the day's watcher, which is more than they cost alone;
// and that it leaves the store alone.
#include <benchmark/benchmark.h>

#include "bench/game_run.h"
#include "liveops/real_time_controller.h"
#include "liveops/short_time/event_short_time_controller.h"

using namespace Orvale;
using engine::SettingsStore;

namespace {

int flushes = 0;

void MeasureIdleMap(benchmark::State& state, bench::GameRun& game) {
    game.Run(10);
    const engine::Value before = SettingsStore::Entries();
    flushes = 0;
    SettingsStore::WatchFlushes([] { ++flushes; });
    for (auto _ : state) game.Frame();
    state.counters["flushes"] = flushes;
    state.counters["store changed"] = SettingsStore::Entries() != before;
}

void IdleMapFrame(benchmark::State& state) {
    bench::GameRun game("mission11", R"({"BattleCompleted": "1|30|", "highestMissionWonId": 30})");
    MeasureIdleMap(state, game);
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
    MeasureIdleMap(state, game);
}
BENCHMARK(IdleMapFrameInTheOutbreak)->Unit(benchmark::kMillisecond)->Iterations(3600);

}  // namespace

BENCHMARK_MAIN();
