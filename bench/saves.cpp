// A save of a far player, with and without its way to the cloud: less than a frame. The yardstick is to write
// the same pack as JSON once more.
#include <benchmark/benchmark.h>

#include "bench/game_run.h"
#include "engine/services/games_service.h"
#include "game/save/data_pack.h"
#include "net/d_client.h"
#include "net/network_infos.h"
#include "services/account/gpgs_manager.h"

using Orvale::DataPack, Orvale::DSystem, Orvale::bench::GameRun;

namespace {

void Measure(benchmark::State& state, bool goesToCloud) {
    GameRun run("places");
    DSystem& game = *DSystem::instance();
    DataPack::Parse(*engine::ReadFile("tests/support/far_save.json"))->UnPack();
    engine::GamesService::Current().account = game.userData->ggid = "bench";
    Orvale::GPGSManager::instance()->SignIn([](Orvale::GPGSResult) {});
    run.Run(0.5f);
    game.userData->isSynchonized = goesToCloud;
    Orvale::NetworkInfos::Servers().SERVER_LOGIC_DEV_NEW = "http://127.0.0.1:1";  // nobody listens
    for (auto _ : state) {
        game.isGameResourceChanged = true;
        game.SaveGame();
        state.PauseTiming();
        run.Frame();
        state.ResumeTiming();
    }
}
void SaveHere(benchmark::State& state) { Measure(state, false); }
void SaveHereAndInTheCloud(benchmark::State& state) { Measure(state, true); }

void WriteThePack(benchmark::State& state) {
    const GameRun run("places");
    const std::string text = *engine::ReadFile("tests/support/far_save.json");
    const engine::Value pack = engine::Value::ParseJson(text);
    for (auto _ : state) benchmark::DoNotOptimize(pack.ToJson());
    state.counters["kilobytes"] = static_cast<double>(text.size()) / 1000;
}

BENCHMARK(SaveHere)->Unit(benchmark::kMillisecond);
BENCHMARK(SaveHereAndInTheCloud)->Unit(benchmark::kMillisecond);
BENCHMARK(WriteThePack)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
