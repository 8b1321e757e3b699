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
    // Tests run without a screen. They must give the same results on weak and on strong machines.
    const bool hasScreen = engine::Display::IsOpen();
    if (!hasScreen || !IsLowEnd(engine::Device::Current())) return;
    performanceLevel = PerformanceLevel::Low;
    engine::Display::Settings().quality = 0;  // the lowest
}

// A device with four or more cores is never weak. One with two or three cores is weak unless it has enough
// memory and a processor of a late revision. The revision is a number in the processor's name, such as 6 in
// "ARMv7 rev 6 (v7l)". So processors without such a number count as weak.
bool DeviceInfo::IsLowEnd(const engine::Device& device) {
    constexpr std::string_view kRevision = "rev";
    constexpr int kLeastRevision = 6, kLeastMemory = 512, kLeastGraphicsMemory = 250;  // memory in megabytes
    if (device.cores > 3) return false;
    const std::size_t mark = device.processor.find(kRevision);
    if (mark == std::string::npos) return true;
    const std::string afterMark = device.processor.substr(mark + kRevision.size());
    const auto words = engine::Split(engine::Trim(afterMark), " ");
    // As in the example, another word must follow. Otherwise the revision doesn't count.
    const int revision = words.size() > 1 ? engine::ParseInt(words[0]).value_or(0) : 0;
    return device.cores < 2 || revision < kLeastRevision || device.memory < kLeastMemory ||
           device.graphicsMemory < kLeastGraphicsMemory;
}

}  // namespace Orvale
