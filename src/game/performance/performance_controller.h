#pragma once

#include "engine/ui/widgets.h"
#include "terms/performance_type.h"

namespace engine {
struct Device;
}

namespace Orvale {

// Rates the device: by the table of graphics chips, else by its memory, processor and graphics memory.
class PerformanceController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    PerformanceType Init();

private:
    PerformanceType DetectPerformance(const engine::Device& device) const;
    void ReportOnce();  // to analytics, when the player reaches the map

    engine::Ref<engine::Label> txtDeviceInfo, txtPerformance;
    // What the next better class has more of: megabytes, megahertz and megabytes.
    std::vector<int> MemoryRange{3072, 6144}, ProcessorFrequencyRange{1800, 2400},
        GraphicsMemorySizeRange{1024, 2048};

    engine::Subscription untilReported;
};

// The class that two of three agree on, else the one in the middle.
int AgreedClass(int memory, int processor, int graphics);

}  // namespace Orvale
