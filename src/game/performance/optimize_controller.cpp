#include "game/performance/optimize_controller.h"

#include "battle/weather/base_weather_item.h"
#include "engine/core/log.h"
#include "engine/data/settings_store.h"
#include "engine/render/display.h"
#include "engine/render/environment.h"
#include "engine/render/light.h"
#include "engine/scene/scene.h"
#include "game/performance/performance_controller.h"
#include "game/performance/resolution_controller.h"

namespace Orvale {

using engine::SettingsStore;

DESCRIBE(OptimizeController, Root, Minimizes, dragArea, Weather, UseLog, UseFog, UseLight,
         performanceController, resoulutionController, OnCheat, OnBtnMinimizeClick)

namespace {

// Other variables that change are PerRun, which resets them when a run of the game ends. This reference needs
// no PerRun: it becomes empty by itself, as all objects are destroyed then.
engine::Ref<OptimizeController> latestOptimizeController;

constexpr bool kWithInactiveObjects = true;

struct StructTrackingPerformance {
    DESCRIBED_RECORD()
    std::string defaultProfile, currentProfile;
};
DESCRIBE(StructTrackingPerformance, defaultProfile, currentProfile)

bool IsPerformanceType(int value) { return value >= 0 && value <= engine::Index(PerformanceType::HIGH); }

}  // namespace

const engine::Ref<OptimizeController>& OptimizeController::Instance() { return latestOptimizeController; }

PerformanceType OptimizeController::GetCurPerformance() {
    return Instance() ? Instance()->performanceType : PerformanceType::HIGH;
}

void OptimizeController::OnCreate() {
    Object().Root().Persist();
    latestOptimizeController = this;
    Root->SetActive(false);
    AutoPerformanceType = performanceController->Init();
    // The player's choice, or the measured type if he has not chosen yet.
    const int stored = SettingsStore::GetInt(PrefResoulutionIndex, engine::Index(AutoPerformanceType));
    SetPerformanceType(IsPerformanceType(stored) ? static_cast<PerformanceType>(stored)
                                                 : AutoPerformanceType);
    if (!SettingsStore::Has(PrefResoulutionIndex)) SettingsStore::SetInt(PrefResoulutionIndex, stored);

    resoulutionController->Init(engine::Index(performanceType));
    OnBattleLoaded.Add(resoulutionController.Get(), &ResolutionController::OnBattleLoaded);

    for (const auto& toggle : {Weather, UseLog, UseFog, UseLight}) toggle->SetOnSilently(true);
    Weather->changed.Add(this, &OptimizeController::OnWeatherChange);
    UseLog->changed.Add(this, &OptimizeController::OnUseLogChange);
    UseFog->changed.Add(this, &OptimizeController::OnUseFogChange);
    UseLight->changed.Add(this, &OptimizeController::OnUseLightChange);
    dragArea->pressed.Add(this, &OptimizeController::OnBeginDrag);
    dragArea->dragged.Add(this, &OptimizeController::OnDrag);
}

// `hurriesToAim` lets the game draw more frames than `frameRate` while the mouse aims.
void OptimizeController::SetPerformanceType(PerformanceType type) {
    const bool isLow = type == PerformanceType::LOW;
    engine::Display::Settings().frameRate = isLow ? 30 : 60;
    engine::Display::Settings().hurriesToAim = !isLow;
    performanceType = type;
}

void OptimizeController::SetCurIndexResoulution(int index, bool immediately) {
    if (!IsPerformanceType(index)) throw engine::Error("there is no resolution " + std::to_string(index));
    resoulutionController->SetCurIndexResoulution(index, immediately);
    SettingsStore::SetInt(PrefResoulutionIndex, index);
}

void OptimizeController::OnBattleEnded() { resoulutionController->OnBattleEnded(); }

std::string OptimizeController::GetStructTrackingPerformance() const {
    return engine::ToJson(
        StructTrackingPerformance{engine::ToText(AutoPerformanceType), engine::ToText(performanceType)});
}

// ---- The panel

void OptimizeController::OnCheat() { Root->SetActive(!Root->IsActiveSelf()); }

void OptimizeController::OnBtnMinimizeClick() {
    isMinimize = !isMinimize;
    for (const auto& object : Minimizes) object->SetActive(!isMinimize);
}

void OptimizeController::OnDrag(const engine::Touch& touch) {
    Root->SetPosition(Root->Position() + engine::Vec3(touch.position - cachePosition));
    cachePosition = touch.position;
}

void OptimizeController::OnWeatherChange(bool on) {
    for (const auto& item : engine::FindAll<BaseWeatherItem>(kWithInactiveObjects))
        item->Object().SetActive(on);
}

void OptimizeController::OnUseLogChange(bool on) {
    engine::log::SetLeast(on ? engine::log::Level::Info : engine::log::Level::Error);
}

void OptimizeController::OnUseFogChange(bool on) {
    for (const auto& environment : engine::FindAll<engine::Environment>(kWithInactiveObjects))
        environment->air.hasFog = on;
}

void OptimizeController::OnUseLightChange(bool on) {
    for (const auto& light : engine::FindAll<engine::Light>(kWithInactiveObjects)) light->SetOn(on);
}

}  // namespace Orvale
