#include "debug/overlays/hud_fps.h"

#include <algorithm>

#include "debug/cheats/cheats_only.h"
#include "engine/core/time.h"
#include "engine/host/device.h"
#include "engine/input/screen.h"
#include "engine/math/numbers.h"
#include "game/game_hub.h"
#include "game/performance/optimize_controller.h"
#include "loading/loading_manager.h"

namespace Orvale {

using engine::Format, engine::FrameTime, engine::FrameTimes, engine::Time;

DESCRIBE(HUDFPS, figures, updateColor, frequency, nbDecimal)

namespace {

constexpr float kBattleSampleSeconds = 0.25f;

std::string MillisecondsText(std::optional<double> time) { return time ? Format("{0:0.#}ms", *time) : "N/A"; }

}  // namespace

void HUDFPS::Samples::Add(double value) {
    least = std::min(least, value);
    most = std::max(most, value);
    total += value;
    ++count;
}

std::string HUDFPS::Samples::Line(std::string_view name, std::string_view pattern) const {
    if (count == 0) return {};
    return Format("\n{0}: min = {1}, max = {2}, avg = {3}", name, engine::ToText(least, pattern),
                  engine::ToText(most, pattern), engine::ToText(total / count, pattern));
}

engine::Colour HUDFPS::ColourOfRate(float rate) {
    constexpr engine::Colour kGreen{0, 1, 0, 1}, kYellow{1, 0.92156863f, 0.015686275f, 1}, kRed{1, 0, 0, 1};
    if (rate >= 30) return kGreen;
    return rate > 10 ? kYellow : kRed;
}

std::optional<int> HUDFPS::EstimateFPS(std::span<const FrameTime> frames) {
    Samples processor, graphics;
    for (const FrameTime& frame : frames) {
        processor.Add(frame.processor);
        if (frame.graphics) graphics.Add(*frame.graphics);
    }
    const auto mean = [](const Samples& times) { return times.total / std::max(times.count, 1); };
    const double slower = std::max(mean(processor), mean(graphics));  // milliseconds
    return slower > 0 ? std::optional(engine::RoundToInt(1000 / slower)) : std::nullopt;
}

void HUDFPS::OnCreate() {
    if (!AreCheatsOn()) return Object().Destroy();
    LoadingManager::LoadingSceneStart().Add(this, &HUDFPS::OnLoadStart);
    LoadingManager::LoadingSceneEnd().Add(this, &HUDFPS::OnLoadEnd);
    OnLoadStart();
    figures->SetText(Text(0));
}

void HUDFPS::OnLoadStart() { loadStart = Time::UnscaledNow(); }

void HUDFPS::OnLoadEnd() {
    ResetInfo();
    loadingSceneTime = Time::UnscaledNow() - loadStart;
}

void HUDFPS::OnFrame() {
    deltatime += Time::Delta();
    if (deltatime >= kBattleSampleSeconds) SampleBattle();

    accum += Time::UnscaledDelta();
    ++frames;
    if (accum < frequency) return;
    const float rate = static_cast<float>(frames) / accum;
    frames = 0;
    accum = 0;
    figures->SetText(Text(rate));
    if (updateColor) figures->SetColour(ColourOfRate(rate));
}

void HUDFPS::SampleBattle() {
    deltatime = 0;
    const std::vector<FrameTime>& latest = FrameTimes::Latest();
    const std::optional<int> estimate = EstimateFPS(latest);
    if (!estimate || !GameHub::instance()->isGameStarted || GameHub::instance()->IsGameEnd()) return;
    battle.rate.Add(*estimate);
    if (latest.front().graphics) battle.graphics.Add(*latest.front().graphics);
}

// Contains the rates of the last battle after its end, and the time of the last loading before a battle.
std::string HUDFPS::Text(float rate) const {
    constexpr int kMostDecimals = 10;
    const GameHub& system = *GameHub::instance();
    static const engine::Device device = engine::Device::Current();
    const engine::Vec2 screen = engine::Screen::Size();
    std::string text = Format("{0} FPS\nCurrent {1}x{2}\nGPU: {3}\nMem: {4}Mb\nGraphic: {5}",
                              engine::ToText(rate, Format("F{0}", std::clamp(nbDecimal, 0, kMostDecimals))),
                              screen.x, screen.y, device.graphics.empty() ? "N/A" : device.graphics,
                              device.memory, OptimizeController::GetCurPerformance());
    if (system.IsGameEnd())
        text += battle.rate.Line("FPS", "F0") + battle.graphics.Line("GPU", "0.#");
    else if (loadingSceneTime != 0 && !system.isGameStarted)
        text += Format("\nLoad scene: {0} {1:0.##}s", system.curSceneID, loadingSceneTime);

    const std::vector<FrameTime>& latest = FrameTimes::Latest();
    const std::optional<int> estimate = EstimateFPS(latest);
    return text +
           Format("\nCPU Time: {0}\nGPU Time: {1}\nCalculate FPS: {2}",
                  MillisecondsText(latest.empty() ? std::nullopt : std::optional(latest.front().processor)),
                  MillisecondsText(latest.empty() ? std::nullopt : latest.front().graphics),
                  estimate ? engine::ToText(*estimate) : "N/A");
}

}  // namespace Orvale
