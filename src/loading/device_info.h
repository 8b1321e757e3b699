#pragma once

#include "engine/core/enum_info.h"
#include "engine/math/vector.h"

namespace engine {
struct Device;
}

namespace Orvale {

// The screen, and whether this is one of the weakest devices. Both are found out when something first asks.
class DeviceInfo {
public:
    DESCRIBED_NESTED_ENUM(PerformanceLevel, int, VeryLow = -1, Low = 0, Medium = 1, High = 2, VeryHigh = 3)

    DeviceInfo();
    static DeviceInfo* instance();
    // In spite of its name, this is true for weak devices with any system.
    static bool isLowDeviceAndroid() { return instance()->performanceLevel == PerformanceLevel::Low; }
    // Whether a device with these properties is weak. isLowDeviceAndroid gives the answer for this device.
    static bool IsLowEnd(const engine::Device& device);

    PerformanceLevel performanceLevel = PerformanceLevel::High;  // Low for weak devices, High for all others
    engine::Vec2 originalResolution;                             // pixels; not changed with the window
    float resolutionRate = 1;                                    // width / height
    float dpi = 300;  // dots per inch; 300 if the system doesn't tell
};

}  // namespace Orvale
