// A tap on Upgrade, with its redraws and its save, beside a frame of the shop in which nothing happens; and
// what a hundred visits leave on the heap.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "bench/game_run.h"
#include "meta/guns/shop/weapon_shop_view.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"

using namespace Orvale;
using bench::GameRun;

namespace {

void Enter(GameRun& game) {
    GuiManager::instance()->ShowWeaponShop();
    game.Run(1);
}

void QuietFrame(benchmark::State& state) {
    GameRun game;
    Enter(game);
    for (auto _ : state) game.Frame();
}
BENCHMARK(QuietFrame)->Unit(benchmark::kMillisecond);

void UpgradeAndItsFrame(benchmark::State& state) {
    GameRun game;
    Enter(game);
    for (std::int64_t cash = 1'000'000; auto _ : state) {
        DSystem::instance()->userData->gameMoney = ++cash;
        DSystem::instance()->userData->gunLevel = 8;
        WeaponShopView::Instance->UpgradeEquipment();
        game.Frame();
    }
}
BENCHMARK(UpgradeAndItsFrame)->Unit(benchmark::kMillisecond)->UseRealTime();

void HundredVisits(benchmark::State& state) {
    GameRun game;
    const auto visit = [&] {
        Enter(game);
        GUIManager::instance()->BackHandle(ViewLayerType::Main);
        game.Run(1);
        return static_cast<double>(mallinfo2().uordblks);
    };
    visit();
    const double warm = visit();
    for (auto _ : state) state.counters["bytes more"] = visit() - warm;
}
BENCHMARK(HundredVisits)->Unit(benchmark::kMillisecond)->Iterations(100);

}  // namespace

BENCHMARK_MAIN();
