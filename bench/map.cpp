// A frame of the idle map with all its flows, dots and the day's watcher, which is more than they cost alone;
// and that it leaves the store alone.
#include "bench/idle_frames.h"

using namespace Orvale;

namespace {

void IdleMapFrame(benchmark::State& state) {
    bench::GameRun game("mission11", R"({"BattleCompleted": "1|30|", "highestMissionWonId": 30})");
    bench::RunIdle(state, game);
}
BENCHMARK(IdleMapFrame)->Unit(benchmark::kMillisecond)->Iterations(3600);

}  // namespace

BENCHMARK_MAIN();
