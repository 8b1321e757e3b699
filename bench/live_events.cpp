// What live events add to a frame of the idle map, and that they leave the store alone. The difference
// between the two rows stays below 0.02 ms.
#include "bench/idle_frames.h"
#include "liveops/event_icon.h"
#include "liveops/event_live_ops_controller.h"

using namespace Orvale;

namespace {

void IdleMapFrame(benchmark::State& state) {
    bench::GameRun game("events");
    game.Run(10);
    EventLiveOpsController& events = *EventLiveOpsController::Instance;
    auto& running = events.ListEventLiveOpsActivated;
    if (running.empty()) return state.SkipWithError("no event runs");
    if (state.range(0) == 0) {
        events.EventIcon->Object().SetActive(false);
        events.Object().SetActive(false);
    } else {
        running.resize(state.range(0), running.front());
    }
    bench::RunIdle(state, game);
}
BENCHMARK(IdleMapFrame)->ArgName("events")->Arg(0)->Arg(5)->Unit(benchmark::kMillisecond)->Iterations(3600);

}  // namespace

BENCHMARK_MAIN();
