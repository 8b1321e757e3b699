// How long it takes to load all tables that ship, and as a yardstick, to read their bare files.
#include <benchmark/benchmark.h>

#include "config/config_data_table.h"
#include "config/config_manager.h"
#include "engine/core/frame_loop.h"
#include "engine/data/files.h"
#include "engine/data/resources.h"
#include "engine/data/user_files.h"

namespace {

using VAzaveziru::ConfigSlotBase;

// Runs `load` for the shipped tables of a new run of the game, each time.
template <class Load>
void Measure(benchmark::State& state, Load load) {
    const engine::TemporaryFolder playerData;
    engine::UserFiles::SetFolder(playerData.Path());
    for (auto _ : state) {
        state.PauseTiming();
        engine::FrameLoop::Start(1);
        std::vector<ConfigSlotBase*> shipped;
        for (ConfigSlotBase* slot : Orvale::ConfigManager::instance()->Slots())
            if (slot->HasType() && engine::Resources::Text(slot->Path())) shipped.push_back(slot);
        state.ResumeTiming();
        for (ConfigSlotBase* slot : shipped) load(*slot);
        state.PauseTiming();
        engine::FrameLoop::End();
        state.counters["tables"] = static_cast<double>(shipped.size());
        state.ResumeTiming();
    }
}

void LoadAllTables(benchmark::State& state) {
    Measure(state, [](ConfigSlotBase& slot) { slot.LoadTable(); });
}
void ReadTheirFiles(benchmark::State& state) {
    Measure(state,
            [](ConfigSlotBase& slot) { benchmark::DoNotOptimize(engine::Resources::Text(slot.Path())); });
}
BENCHMARK(LoadAllTables)->Unit(benchmark::kMillisecond);
BENCHMARK(ReadTheirFiles)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
