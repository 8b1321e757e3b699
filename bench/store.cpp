// A paid order, with its goods, its save and the redraw, beside a frame of the map in which nothing happens.
#include <benchmark/benchmark.h>

#include "bench/game_run.h"
#include "engine/services/store.h"
#include "shop/iap_manager.h"

using namespace Orvale;
using bench::GameRun;

namespace {

void QuietMap(benchmark::State& state) {
    GameRun game;
    game.Run(3);
    for (auto _ : state) game.Frame();
}
BENCHMARK(QuietMap)->Unit(benchmark::kMillisecond);

void PurchaseAndItsFrame(benchmark::State& state) {
    GameRun game;
    while (!IAPManager::IsInitialized()) game.Frame();
    for (auto _ : state) {
        engine::Store::Current().Deliver("com.pellix.blazmora.vovadez.002paymoney");
        game.Frame();
    }
}
BENCHMARK(PurchaseAndItsFrame)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(200);

}  // namespace

BENCHMARK_MAIN();
