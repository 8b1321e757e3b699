// A frame of the idle map with all its flows, dots, passes and the day's watcher, which is more than they cost alone;
// and that it leaves the store alone.
#include <benchmark/benchmark.h>

#include "bench/game_run.h"

using namespace Orvale;
using engine::SettingsStore;

namespace {

int flushes = 0;

void IdleMapFrame(benchmark::State& state) {
    bench::GameRun game("passes", R"({"first_time_unlock_quest_pass": 0, "first_time_unlock_raid_pass": 0,
                                      "first_time_unlock_tower_pass": 0})");
    game.Run(10);
    const engine::Value before = SettingsStore::Entries();
    flushes = 0;
    SettingsStore::WatchFlushes([] { ++flushes; });
    for (auto _ : state) game.Frame();
    state.counters["flushes"] = flushes;
    state.counters["store changed"] = SettingsStore::Entries() != before;
}
BENCHMARK(IdleMapFrame)->Unit(benchmark::kMillisecond)->Iterations(3600);

}  // namespace

BENCHMARK_MAIN();
