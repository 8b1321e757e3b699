// The map with all its offers while nothing happens; and a paid order with its goods, its save and the redraw
// of an open store, which should take less than a frame. The processor's time is the game's; of the other,
// most goes into the test store's own file.
#include "engine/services/store.h"
#include "bench/idle_frames.h"
#include "shop/bank/shop_bank_view.h"
#include "shop/iap_manager.h"

using namespace Orvale;

namespace {

void MapWithOffers(benchmark::State& state) {
    bench::GameRun game("store");
    bench::RunIdle(state, game);
}
BENCHMARK(MapWithOffers)->Unit(benchmark::kMillisecond)->Iterations(1800);

void PurchaseInOpenStore(benchmark::State& state) {
    bench::GameRun game("store");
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
