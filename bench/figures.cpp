// What a frame costs with figures that walk, are animated and can be hit: all of the game but the drawing.
// The benchmarks of physics and navigation print what the bare libraries need for their parts of it.
#include <benchmark/benchmark.h>

#include "debug/demo/demo_street.h"
#include "engine/core/frame_loop.h"
#include "engine/core/random.h"
#include "engine/scene/scene.h"

namespace {

using engine::Random, engine::Vec3;

constexpr float kFrame = 1 / 60.0f;

void Figures(benchmark::State& state) {
    engine::FrameLoop::Start(1);
    engine::Scenes::Load("Demo");
    engine::FrameLoop::Step(kFrame);
    engine::FindObject("Demo")->DestroyNow();
    engine::FindObject("Goal")->DestroyNow();

    const auto original = engine::Template::Named("Prefab/Demo/Walker");
    for (int i = 0; i < state.range(0); ++i)
        original->Clone(Vec3(Random::Range(-5.0f, 5.0f), 0, Random::Range(20.0f, 65.0f)))
            ->Get<Orvale::DemoWalker>()
            ->SetOff({Random::Range(-4.0f, 4.0f), 0, 0});
    for (int i = 0; i < 120; ++i) engine::FrameLoop::Step(kFrame);
    for (auto _ : state) engine::FrameLoop::Step(kFrame);
    engine::FrameLoop::End();
}

BENCHMARK(Figures)->Arg(0)->Arg(15)->Arg(30)->Arg(60)->Arg(120)->Iterations(600)->Unit(
    benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
