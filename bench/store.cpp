// The map with all its offers while nothing happens, which must leave the save alone; and a paid order with its goods, its
// save and the redraw of an open store, which should take less than a frame.
#include <benchmark/benchmark.h>

#include "bench/game_run.h"
#include "engine/services/store.h"
#include "shop/bank/shop_bank_view.h"
#include "shop/iap_manager.h"

using namespace Orvale;
using bench::GameRun;
using engine::SettingsStore;

namespace {

int flushes = 0;

void MapWithOffers(benchmark::State& state) {
    GameRun game("store");
    game.Run(5);
    const engine::Value before = SettingsStore::Entries();
    flushes = 0;
    SettingsStore::WatchFlushes([] { ++flushes; });
    for (auto _ : state) game.Frame();
    state.counters["flushes"] = flushes;
    state.counters["store changed"] = SettingsStore::Entries() != before;
}
BENCHMARK(MapWithOffers)->Unit(benchmark::kMillisecond)->Iterations(1800);

void PurchaseInOpenStore(benchmark::State& state) {
    GameRun game("store");
    while (!IAPManager::IsInitialized()) game.Frame();
    ShopBankView::Open(ShopBankCategoryType::GOLD);
    game.Run(2);
    for (auto _ : state) {
        engine::Store::Current().Deliver("com.pellix.blazmora.vovadez.002paymoney");
        game.Frame();
    }
}
BENCHMARK(PurchaseInOpenStore)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(200);

}  // namespace

BENCHMARK_MAIN();
