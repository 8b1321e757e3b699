// What it costs to take bodies apart: one cut, and a frame of 60 enemies with five cuts a second beside one
// without any.
#include <benchmark/benchmark.h>

#include <chrono>

#include "bench/game_run.h"
#include "zombies/cuts/dismemberment.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

using namespace Orvale;

namespace {

constexpr int kMission = 11, kEnemies = 60;

// The enemies in turn, and then their next limb.
void CutNext(std::size_t number) {
    using enum ZombiePart;
    constexpr ZombiePart kParts[] = {LeftArmBelow, RightArmUpper, Head, LeftLegUpper};
    const auto& enemies = ZombiePoolManager::Instance()->ZombiesActive();
    enemies[number % enemies.size()]->DismemberPart(kParts[number / enemies.size() % std::size(kParts)], {});
}

void FrameWithCutsASecond(benchmark::State& state) {
    bench::GameRun game;
    game.LoadCrowd(kMission, kEnemies);
    game.Run(3);
    std::size_t frame = 0, cuts = 0;
    for (auto _ : state) {
        if (cuts < ++frame * static_cast<std::size_t>(state.range(0)) / 60) CutNext(cuts++);
        game.Frame();
    }
}

void OneCut(benchmark::State& state) {
    bench::GameRun game;
    game.LoadCrowd(kMission, kEnemies);
    game.Run(3);
    std::size_t cuts = 0;
    for (auto _ : state) {
        const auto begin = std::chrono::steady_clock::now();
        CutNext(cuts++);
        state.SetIterationTime(
            std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count());
        game.Run(0.1f);
    }
}

BENCHMARK(FrameWithCutsASecond)->Arg(0)->Arg(5)->Iterations(1500)->Unit(benchmark::kMillisecond);
BENCHMARK(OneCut)->Iterations(4 * kEnemies)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
