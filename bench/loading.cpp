// What the player waits for: from the first scene to the map, a battle's load, and the way back. The
// yardstick is to read and parse every JSON file of the game.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <filesystem>

#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/data/files.h"
#include "engine/data/resources.h"
#include "engine/data/user_files.h"
#include "engine/data/wall_clock.h"
#include "engine/host/profile.h"
#include "engine/scene/scene.h"
#include "game/d_system.h"
#include "loading/loading_manager.h"
#include "loading/transition_manager.h"

using namespace Orvale;

namespace {

constexpr float kFrame = 1.0f / 60;
constexpr int kWarmUps = 100;  // until every loading screen has been shown, and the list of analytics events is full
constexpr int kMission = 11;  // the first one after which the map's scene is loaded again

// A player who taps the moment he can.
class Run {
public:
    Run() {
        engine::UserFiles::SetFolder(playerData.Path());
        engine::FrameLoop::Start(1);
        engine::log::SetLeast(engine::log::Level::Error);
        engine::WallClock::Set(engine::WallClock::UtcNow());
        engine::ApplyProfile("mission11");
        engine::Scenes::Load(0);
        WaitFor(GameState::GAME_STATE_MAP);
        DSystem::instance()->curBattleIDSelect = kMission;
    }
    ~Run() { engine::FrameLoop::End(); }

    void LoadMap() { Go(GameState::GAME_STATE_LOADING_MAP, GameState::GAME_STATE_MAP); }
    void LoadBattle() { Go(GameState::GAME_STATE_LOADING_SENCE, GameState::GAME_STATE_ACTION_PHRASE); }

    // In a window each frame waits for the screen.
    double SecondsOfLastLoad() const { return frames * kFrame; }

private:
    void Go(GameState load, GameState goal) {
        DSystem::instance()->SwitchState(load);
        WaitFor(goal);
    }
    void WaitFor(GameState goal) {
        LoadingManager& loading = *LoadingManager::instance();
        TransitionManager& cover = *TransitionManager::instance();
        for (frames = 0; frames == 0 || DSystem::instance()->gameCurState != goal || cover.IsBusy();
             ++frames) {
            if (frames * kFrame > 60) throw engine::Error("the load does not end");
            if (cover.BtnPlay->IsActive()) cover.OnBtnPlayClick();
            if (loading.IsWaitingForTouch()) loading.OnTouchToPlay();
            engine::WallClock::Advance(engine::TimeSpan::FromSeconds(kFrame));
            engine::FrameLoop::Step(kFrame);
        }
    }

    const engine::TemporaryFolder playerData;
    int frames = 0;
};

double KilobytesInUse() { return static_cast<double>(mallinfo2().uordblks) / 1000; }

void StartToMap(benchmark::State& state) {
    for (auto _ : state) state.counters["secondsAt60Hz"] = Run().SecondsOfLastLoad();
}

template <void (Run::*before)(), void (Run::*load)()>
void MeasureLoads(benchmark::State& state) {
    Run run;
    const auto prepare = [&] {
        if constexpr (before != nullptr) (run.*before)();
    };
    for (int warmUp = 0; warmUp < kWarmUps; ++warmUp) prepare(), (run.*load)();
    const double memory = KilobytesInUse();
    for (auto _ : state) {
        state.PauseTiming();
        prepare();
        state.ResumeTiming();
        (run.*load)();
    }
    state.counters["secondsAt60Hz"] = run.SecondsOfLastLoad();
    state.counters["kilobytesGrown"] = KilobytesInUse() - memory;
}

void ParseAllFiles(benchmark::State& state) {
    for (auto _ : state)
        for (const auto& file : std::filesystem::recursive_directory_iterator(engine::Resources::Folder()))
            if (file.path().extension() == ".json")
                benchmark::DoNotOptimize(engine::Value::ParseJson(*engine::ReadFile(file.path())));
}

BENCHMARK(StartToMap)->Unit(benchmark::kMillisecond)->Iterations(5);
BENCHMARK(MeasureLoads<nullptr, &Run::LoadMap>)
    ->Name("MapLoad")
    ->Unit(benchmark::kMillisecond)
    ->Iterations(100);
BENCHMARK(MeasureLoads<&Run::LoadMap, &Run::LoadBattle>)
    ->Name("BattleLoad")
    ->Unit(benchmark::kMillisecond)
    ->Iterations(20);
BENCHMARK(ParseAllFiles)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
