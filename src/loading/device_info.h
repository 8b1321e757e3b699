#pragma once

#include "engine/core/enum_info.h"
#include "engine/math/vector.h"

namespace engine {
struct Device;
}

namespace Orvale {

// Whether this is one of the weakest devices, decided once.
class DeviceInfo {
public:
    DESCRIBED_NESTED_ENUM(PerformanceLevel, int, VeryLow = -1, Low = 0, Medium = 1, High = 2, VeryHigh = 3)

    DeviceInfo();
    static DeviceInfo* instance();
    static bool isLowDeviceAndroid() { return instance()->performanceLevel == PerformanceLevel::Low; }
    static bool IsLowEnd(const engine::Device& device);

    PerformanceLevel performanceLevel = PerformanceLevel::High;
    engine::Vec2 originalResolution;
    float resolutionRate = 1;
    float dpi = 300;
};

}  // namespace Orvale
