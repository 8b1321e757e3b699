#pragma once

#include "engine/ui/widgets.h"
#include "terms/performance_type.h"

namespace engine {
struct Device;
}

namespace Orvale {

// Finds the PerformanceType of the device. If the table of graphics chips does not know the device's chip,
// its memory, processor and graphics memory decide.
class PerformanceController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    PerformanceType Init();  // also fills the developers' panel

private:
    PerformanceType DetectPerformance(const engine::Device& device) const;
    void ReportOnce();  // tells analytics as soon as the player is on the map

    engine::Ref<engine::Label> txtDeviceInfo, txtPerformance;
    // A device above the first number is MEDIUM, and above the second one HIGH.
    std::vector<int> MemoryRange{3072, 6144};              // megabytes
    std::vector<int> ProcessorFrequencyRange{1800, 2400};  // megahertz
    std::vector<int> GraphicsMemorySizeRange{1024, 2048};  // megabytes

    engine::Subscription untilReported;
};

// Each argument is a PerformanceType. Gives the one that at least two have in common, or MEDIUM if all
// differ.
int AgreedClass(int memory, int processor, int graphics);

}  // namespace Orvale
