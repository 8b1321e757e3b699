#include "game/performance/performance_controller.h"
#include "engine/render/display.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/system/config_gpu_ranking.h"
#include "engine/core/timer.h"
#include "engine/host/device.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "services/analytics/appsflyer_event_tracking.h"

namespace Orvale {

using engine::Device;

DESCRIBE(PerformanceController, txtDeviceInfo, txtPerformance, MemoryRange, ProcessorFrequencyRange,
         GraphicsMemorySizeRange)

namespace {

const ConfigGPURankingRecord* RankingOf(const Device& device) {
    return ConfigManager::instance()->ConfigGPURanking()->GetConfigById(engine::ToLower(device.graphics));
}

// The PerformanceType for one property of the device. This is the number of thresholds that `value` exceeds.
int ClassOf(int value, const std::vector<int>& thresholds) {
    return static_cast<int>(std::ranges::lower_bound(thresholds, value) - thresholds.begin());
}

}  // namespace

int AgreedClass(int memory, int processor, int graphics) {
    if (memory == processor || memory == graphics) return memory;
    if (processor == graphics) return processor;
    return (memory + processor + graphics) / 3;  // if all three differ, this is always MEDIUM
}

PerformanceType PerformanceController::Init() {
    const Device device = Device::Current();
    // Without a window the type is fixed, so that such a run does the same on every machine.
    const PerformanceType type =
        engine::Display::IsOpen() ? DetectPerformance(device) : PerformanceType::HIGH;
    txtPerformance->SetText(engine::ToText(type));
    txtDeviceInfo->SetText(
        "Device Model: {0}\nDevice Name: {1}\nSystem Memory Size: {2} MB\n"
        "CPU Name: {3}\nCPU Cores: {4}\nCPU Frequency: {5} MHz\n"
        "GPU Name: {6}\nGPU Type: {7}\nVRAM Size: {8} MB\n",
        device.model, device.name, device.memory, device.processor, device.cores, device.processorSpeed,
        device.graphics, device.graphicsInterface, device.graphicsMemory);
    // A timer is used because OnFrame isn't called while the panel is hidden.
    untilReported = engine::Timer::EveryFrame([this] { ReportOnce(); }, this);
    return type;
}

PerformanceType PerformanceController::DetectPerformance(const Device& device) const {
    if (const auto* ranking = RankingOf(device)) return ranking->Performance;
    return static_cast<PerformanceType>(AgreedClass(ClassOf(device.memory, MemoryRange),
                                                    ClassOf(device.processorSpeed, ProcessorFrequencyRange),
                                                    ClassOf(device.graphicsMemory, GraphicsMemorySizeRange)));
}

void PerformanceController::ReportOnce() {
    if (!GameHub::instance() || GameHub::instance()->gameCurState != GameState::GAME_STATE_MAP) return;
    untilReported.Dispose();
    const Device device = Device::Current();
    AppsflyerEventTracking::TrackGPURanking(RankingOf(device), engine::ToLower(device.graphics),
                                            txtPerformance->Text());
}

}  // namespace Orvale
