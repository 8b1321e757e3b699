// What a frame of a real battle costs without the drawing: game, physics and navigation, while the enemies
// come and then claw. The yardstick is the battle with one of them; bench_figures shows bare walking figures.
#include <benchmark/benchmark.h>

#include <chrono>

#include "battle/gameplay.h"
#include "bench/game_run.h"
#include "debug/bot/player_auto_play.h"

using namespace Orvale;

namespace {

constexpr int kMission = 11;

void Enemies(benchmark::State& state) {
    bench::GameRun game;
    game.LoadCrowd(kMission, static_cast<int>(state.range(0)));
    game.Run(3);
    for (auto _ : state) game.Frame();
    state.counters["alive"] = Gameplay::instance()->currZombieAlive;
}

// The player's frame would run it; here it runs by itself between the frames.
void BotStep(benchmark::State& state) {
    bench::GameRun game;
    game.LoadCrowd(kMission, 20);
    game.Run(3);
    PlayerAutoPlay& bot = DSystem::instance()->autoPlay();
    for (auto _ : state) {
        game.Frame();
        bot.SetAutoPlayBattle(true);
        const auto begin = std::chrono::steady_clock::now();
        bot.UpdateAutoInBattle();
        state.SetIterationTime(
            std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count());
        bot.SetAutoPlayBattle(false);
    }
    state.counters["alive"] = Gameplay::instance()->currZombieAlive;
}

BENCHMARK(Enemies)->Arg(1)->Arg(15)->Arg(30)->Arg(60)->Arg(120)->Iterations(1500)->Unit(
    benchmark::kMillisecond);
BENCHMARK(BotStep)->Iterations(600)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
