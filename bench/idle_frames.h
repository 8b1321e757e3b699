#pragma once

#include <benchmark/benchmark.h>

#include "bench/game_run.h"

namespace Orvale::bench {

// What a frame costs in which nothing happens, and whether it leaves the save alone.
inline void RunIdle(benchmark::State& state, GameRun& game) {
    static int flushes = 0;
    game.Run(10);
    const engine::Value before = engine::SettingsStore::Entries();
    flushes = 0;
    engine::SettingsStore::WatchFlushes([] { ++flushes; });
    for (auto _ : state) game.Frame();
    state.counters["flushes"] = flushes;
    state.counters["store changed"] = engine::SettingsStore::Entries() != before;
}

}  // namespace Orvale::bench
