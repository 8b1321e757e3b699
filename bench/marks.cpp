// What skills cost that mark or burn a whole crowd: a frame of the battle without the drawing. The yardstick
// is the same crowd without them.
#include "bench/dense_crowd.h"
#include "skills/frame/burns.h"

using namespace Orvale;

namespace {

constexpr int kSkin = 60;

// From the first mark to the last burst. What counts is the longest frame.
void AllMarksBurst(benchmark::State& state, const char* gun, DamageType kind) {
    bench::DenseCrowd game(gun, kSkin, 30);
    game.SetOff(kind);
    game.Measure(state);
}

void Fires(benchmark::State& state) {
    bench::DenseCrowd game("Blaster", kSkin, 20);
    if (state.range(0) > 0) game.SetOff(DamageType::Phosgene);
    game.Run(2.5f);  // the bomb has burst
    state.counters["burning"] = static_cast<double>(Burns::Count());
    for (auto _ : state) game.Frame();
}

BENCHMARK_CAPTURE(AllMarksBurst, SpookyClown, "M1911", DamageType::SpookyClown)
    ->Iterations(600)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(AllMarksBurst, Entropic, "M4A1", DamageType::Entropic)
    ->Iterations(800)
    ->Unit(benchmark::kMillisecond);
BENCHMARK(Fires)->ArgName("fires")->Arg(0)->Arg(1)->Iterations(330)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
