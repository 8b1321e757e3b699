// What the player waits for: from the first scene to the map, a battle's load, and the way back. The
// yardstick is to read and parse every JSON file of the game.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <filesystem>

#include "bench/game_run.h"
#include "engine/data/files.h"
#include "engine/data/resources.h"

using Orvale::bench::GameRun;

namespace {

constexpr int kWarmUps =
    100;  // until every loading screen has been shown, and the list of analytics events is full
constexpr int kMission = 11;  // the first one after which the map's scene is loaded again

double KilobytesInUse() { return static_cast<double>(mallinfo2().uordblks) / 1000; }

void StartToMap(benchmark::State& state) {
    for (auto _ : state) state.counters["secondsAt60Hz"] = GameRun().SecondsOfLastLoad();
}

// Goes to and fro between the map and a battle, and times one of the two ways.
void MeasureLoads(benchmark::State& state, bool toMap) {
    GameRun run;
    const auto load = [&](bool isMap) { isMap ? run.LoadMap() : run.LoadBattle(kMission); };
    for (int warmUp = 0; warmUp < kWarmUps; ++warmUp) load(!toMap), load(toMap);
    const double memory = KilobytesInUse();
    for (auto _ : state) {
        state.PauseTiming();
        load(!toMap);
        state.ResumeTiming();
        load(toMap);
    }
    state.counters["secondsAt60Hz"] = run.SecondsOfLastLoad();
    state.counters["kilobytesGrown"] = KilobytesInUse() - memory;
}
void MapLoad(benchmark::State& state) { MeasureLoads(state, true); }
void BattleLoad(benchmark::State& state) { MeasureLoads(state, false); }

void ParseAllFiles(benchmark::State& state) {
    for (auto _ : state)
        for (const auto& file : std::filesystem::recursive_directory_iterator(engine::Resources::Folder()))
            if (file.path().extension() == ".json")
                benchmark::DoNotOptimize(engine::Value::ParseJson(*engine::ReadFile(file.path())));
}

BENCHMARK(StartToMap)->Unit(benchmark::kMillisecond)->Iterations(5);
BENCHMARK(MapLoad)->Unit(benchmark::kMillisecond)->Iterations(100);
BENCHMARK(BattleLoad)->Unit(benchmark::kMillisecond)->Iterations(20);
BENCHMARK(ParseAllFiles)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
