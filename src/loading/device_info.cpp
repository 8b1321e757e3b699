#include "loading/device_info.h"

#include "engine/core/per_run.h"
#include "engine/host/device.h"
#include "engine/input/screen.h"
#include "engine/render/display.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Orvale {

namespace {
engine::PerRun<DeviceInfo> deviceInfo;
}

DeviceInfo* DeviceInfo::instance() { return &*deviceInfo; }

DeviceInfo::DeviceInfo()
    : originalResolution(engine::Screen::Size()),
      resolutionRate(originalResolution.x / originalResolution.y) {
    if (engine::Display::DotsPerInch() > 0) dpi = engine::Display::DotsPerInch();
    // A run without a screen is the same on every machine.
    if (!engine::Display::IsOpen() || !IsLowEnd(engine::Device::Current())) return;
    performanceLevel = PerformanceLevel::Low;
    engine::Display::Settings().quality = 0;
}

// With few cores, only a processor of a late revision ("ARMv7 rev 6 (v7l)") and enough memory will do.
bool DeviceInfo::IsLowEnd(const engine::Device& device) {
    if (device.cores > 3) return false;
    const std::size_t mark = device.processor.find("rev");
    if (mark == std::string::npos) return true;
    const auto words = engine::Split(engine::Trim(device.processor.substr(mark + 3)), " ");
    const int revision = words.size() > 1 ? engine::ParseInt(words[0]).value_or(0) : 0;
    return device.cores < 2 || revision < 6 || device.memory < 512 || device.graphicsMemory < 250;
}

}  // namespace Orvale
