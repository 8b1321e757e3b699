// What a frame of the street costs to draw at 1280 x 720, for some numbers of figures; and while those nearer
// than so many metres open around the crosshair.
//
// `quiet` is the time on a machine with nothing else to do, in ms: the processor time of the game's own
// thread, and an eighth of what the threads of a software rasteriser take. The yardstick is bare OpenGL:
// 20,000 plain triangles that fill the same window twice.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <cstddef>
#include <ctime>

#include "engine/core/frame_loop.h"
#include "engine/data/value.h"
#include "engine/render/display.h"
#include "engine/render/effect_list.h"
#include "engine/render/free_middle.h"
#include "engine/render/geometry.h"
#include "engine/render/gl.h"
#include "engine/render/program.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"

namespace {

using namespace engine;

constexpr Vec2 kWindow{1280, 720};

double ProcessorMs(clockid_t clock) {
    timespec time;
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

// Repeats `frame` and reports its time on a quiet machine.
template <class Frame>
void Measure(benchmark::State& state, const Frame& frame) {
    for (int i = 0; i < 5; ++i) frame();
    std::vector<double> quiet;
    for (auto _ : state) {
        const double all = ProcessorMs(CLOCK_PROCESS_CPUTIME_ID), own = ProcessorMs(CLOCK_THREAD_CPUTIME_ID);
        frame();
        gl::Finish();
        const double ownTime = ProcessorMs(CLOCK_THREAD_CPUTIME_ID) - own;
        const double otherTime = ProcessorMs(CLOCK_PROCESS_CPUTIME_ID) - all - ownTime;
        quiet.push_back(ownTime + otherTime / 8);
    }
    std::ranges::nth_element(quiet, quiet.begin() + static_cast<std::ptrdiff_t>(quiet.size() / 10));
    state.counters["quiet"] = quiet[quiet.size() / 10];
}

void Street(benchmark::State& state) {
    FrameLoop::Start(1);
    Template::Named("Prefab/Street/Street")->Clone();
    Template::Named("Prefab/Street/FirstPerson")->Clone({0, 1.8f, -0.6f});
    const char* const kinds[] = {"Worker", "Nurse", "Brute", "Clerk", "Cook", "Punk", "Postman", "Ribs"};
    for (int i = 0; i < state.range(0); ++i)
        Template::Named(std::string("Prefab/Street/") + kinds[i % 8])
            ->Clone({static_cast<float>(i % 5 - 2) * 1.3f, 0, 4 + static_cast<float>(i) * 0.7f},
                    Rotation::Euler(0, 180, 0))
            ->Add<GivesWay>();
    FreeMiddle::Current().depth = static_cast<float>(state.range(1));
    Display::Open("", kWindow);
    Measure(state, [] { FrameLoop::Step(1 / 60.0f); });
    FrameLoop::End();
}
BENCHMARK(Street)
    ->ArgNames({"figures", "opened"})
    ->Args({0, 0})
    ->Args({12, 0})
    ->Args({40, 0})
    ->Args({40, 20})
    ->Unit(benchmark::kMillisecond)
    ->Iterations(100);

void Yardstick(benchmark::State& state) {
    constexpr int kAcross = 100, kUp = 50;
    EffectList list;
    for (int layer = 0; layer < 2; ++layer) {
        for (int i = 0; i < kAcross * kUp; ++i) {
            const float width = 2.0f / kAcross, height = 2.0f / kUp;
            const float x = static_cast<float>(i % kAcross) * width - 1,
                        y = static_cast<float>(i / kAcross) * height - 1;
            list.Quad({{x, y, 0}, {x, y + height, 0}, {x + width, y + height, 0}, {x + width, y, 0}},
                      Colour::White(), {0.2f, 0.4f, 0.6f, 0.8f}, EffectList::Blend::Paint);
        }
    }
    Window window("", ToInt(kWindow.x), ToInt(kWindow.y), Window::Sort::Framed);
    Program program("Effect");
    Geometry geometry(sizeof(EffectList::Corner),
                      {{Geometry::Kind::Float, 3, offsetof(EffectList::Corner, place)},
                       {Geometry::Kind::UnsignedByte, 4, offsetof(EffectList::Corner, colour)}});
    Measure(state, [&] {
        program.Use();
        program.Set("toScreen", Matrix());
        geometry.SetCorners(std::span<const EffectList::Corner>(list.corners));
        geometry.Bind();
        gl::DrawArrays(GL_TRIANGLES, 0, static_cast<GLsizei>(list.corners.size()));
        window.Present(0);
    });
}
BENCHMARK(Yardstick)->Unit(benchmark::kMillisecond)->Iterations(100);

}  // namespace

BENCHMARK_MAIN();
