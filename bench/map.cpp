// A frame of the idle map with all its flows, dots, passes and the day's watcher, which is more than they cost alone;
// and that it leaves the store alone.
#include "bench/idle_frames.h"

using namespace Orvale;

namespace {

void IdleMapFrame(benchmark::State& state) {
    bench::GameRun game("passes", R"({"first_time_unlock_quest_pass": 0, "first_time_unlock_raid_pass": 0,
                                      "first_time_unlock_tower_pass": 0})");
    bench::RunIdle(state, game);
}
BENCHMARK(IdleMapFrame)->Unit(benchmark::kMillisecond)->Iterations(3600);

}  // namespace

BENCHMARK_MAIN();
