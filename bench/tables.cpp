// How long it takes to load all tables that ship, each from its file.
#include <benchmark/benchmark.h>

#include "config/config_data_table.h"
#include "config/config_manager.h"
#include "engine/core/frame_loop.h"
#include "engine/data/files.h"
#include "engine/data/resources.h"
#include "engine/data/user_files.h"

namespace {

using VAzaveziru::ConfigSlotBase;

void LoadAllShippedTables(benchmark::State& state) {
    const engine::TemporaryFolder playerData;
    engine::UserFiles::SetFolder(playerData.Path());
    int tables = 0, rows = 0;
    for (auto _ : state) {
        state.PauseTiming();
        engine::FrameLoop::Start(1);
        std::vector<ConfigSlotBase*> shipped;
        for (ConfigSlotBase* slot : Orvale::ConfigManager::instance()->Slots())
            if (slot->HasType() && engine::Resources::Text(slot->Path())) shipped.push_back(slot);
        state.ResumeTiming();

        for (ConfigSlotBase* slot : shipped) slot->LoadTable();

        state.PauseTiming();
        tables = static_cast<int>(shipped.size());
        rows = 0;
        for (ConfigSlotBase* slot : shipped) rows += slot->Table()->count();
        engine::FrameLoop::End();
        state.ResumeTiming();
    }
    state.counters["tables"] = tables;
    state.counters["rows"] = rows;
}
BENCHMARK(LoadAllShippedTables)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
