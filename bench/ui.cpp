// What a screen costs in each frame: while nothing changes, when a text changes, when all is laid out anew,
// and shown. The same frames without a screen stand beside them.
#include <benchmark/benchmark.h>

#include "engine/core/frame_loop.h"
#include "engine/render/display.h"
#include "engine/render/paint_list.h"
#include "engine/scene/template.h"
#include "engine/ui/widgets.h"

using namespace engine;

namespace {

enum class Screen { None, Shop };

// Twelve cards with a picture, two texts and a button each.
class Run {
public:
    explicit Run(Screen screen) {
        FrameLoop::Start(1);
        if (screen == Screen::None) return;
        const auto inert = SceneObject::CreateInert("Shop");
        ReadTree(*inert, Value::ParseJson(R"({"Canvas": {}, "children": [
            {"name": "Cards", "GridLayout": {"cell": [440, 320], "gap": 20, "align": "Centre"}, "children": [
                {"name": "Card", "Image": {"colour": "#2C2753"}, "ColumnLayout": {"padding": 12}, "children": [
                    {"name": "Top", "RowLayout": {"gap": 12}, "children": [
                        {"Box": {"size": 96}, "Image": {"picture": "Icons/Rifle"}},
                        {"name": "Power", "Label": {"text": "420"}}]},
                    {"Label": {"text": "Rifle"}}, {"Button": {"text": "Buy"}}]}]}]})"),
                 "bench");
        shop = SceneObject::Clone(*inert);
        for (int i = 1; i < 12; ++i) SceneObject::Clone(*shop->Find("Cards/Card"), shop->Find("Cards").Get());
        power = shop->Find<Label>("Cards/Card/Top/Power");
        FrameLoop::Step(1 / 60.0f);
    }
    ~Run() { FrameLoop::End(); }

    Ref<SceneObject> shop;
    Ref<Label> power;
};

void Frames(benchmark::State& state, Screen screen) {
    const Run run(screen);
    for (auto _ : state) FrameLoop::Step(1 / 60.0f);
}
BENCHMARK_CAPTURE(Frames, WithoutScreen, Screen::None);
BENCHMARK_CAPTURE(Frames, NothingChanges, Screen::Shop);

void TextChanges(benchmark::State& state) {
    const Run run(Screen::Shop);
    for (int number = 100; auto _ : state) {
        run.power->SetText(number = 100 + (number + 1) % 900);
        FrameLoop::Step(1 / 60.0f);
    }
}
BENCHMARK(TextChanges);

void LayOutAll(benchmark::State& state) {
    const Run run(Screen::Shop);
    for (auto _ : state) {
        Canvas::LayoutSoon();
        Canvas::LayoutNow();
    }
}
BENCHMARK(LayOutAll);

void Paint(benchmark::State& state) {
    const Run run(Screen::Shop);
    Painter painter;
    for (auto _ : state) {
        painter.Begin({1280, 720});
        Canvas::PaintAll(painter);
    }
    state.counters["quads"] = static_cast<double>(painter.Drawn().corners.size() / 4);
}
BENCHMARK(Paint);

void ShownFrames(benchmark::State& state, Screen screen) {
    const Run run(screen);
    Display::Open("Benchmark", {1280, 720});
    for (auto _ : state) FrameLoop::Step(1 / 60.0f);
}
BENCHMARK_CAPTURE(ShownFrames, WithoutScreen, Screen::None)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK_CAPTURE(ShownFrames, WithScreen, Screen::Shop)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace

BENCHMARK_MAIN();
