/*
 * Rates graphics chips by matching their names against fixed patterns, and swaps materials on
 * objects to suit the rating. TierOf holds all the thresholds; IsGoodGPU only splits its answer
 * into a performance and a group. MaterialOptimize never looks at a name: when the scene starts,
 * it compares the performance stored in the system with its own overrides.
 */
#include "unused/ui/framework/gpu_tiering.h"

#include <regex>

#include "engine/host/device.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace PimLibs {

DESCRIBE(GPUInfo, Name, Performance, PerformanceGroup)
DESCRIBE(GPUPerformanceData, Infos)
DESCRIBE(MaterialOverrideInfo, Material, Performance)
DESCRIBE(MaterialOptimize, BaseMaterial, MaterialOverrides)

namespace {

struct GpuTier {
    GPUPerformance performance;
    int group;
};
constexpr GpuTier kWeak{GPUPerformance::Low, 5}, kMiddling{GPUPerformance::Medium, 3},
    kStrong{GPUPerformance::High, 1};

bool StartsWithPowerVR(const std::string& name) { return name.starts_with("PowerVR "); }

// "Adreno (TM) 506" gives 506, which is below 510 and so weak; 618 is middling and 620 strong. A
// name that fits neither pattern counts as strong, unless it starts with "PowerVR ".
GpuTier TierOf(const std::string& name) {
    static const std::regex adreno(R"(^Adreno\D*(\d+))"), mali(R"(^Mali-(G|T)?(\d+))");
    std::smatch match;
    if (std::regex_search(name, match, adreno)) {
        const auto number = engine::ParseInt(match[1].str());
        if (!number) return kMiddling;
        return *number < 510 ? kWeak : *number < 620 ? kMiddling : kStrong;
    }
    if (std::regex_search(name, match, mali)) {
        // Digits straight after "Mali-", as in "Mali-400", leave the letter group unmatched.
        if (!match[1].matched) return kWeak;
        const auto number = engine::ParseInt(match[2].str());
        if (!number) return kMiddling;
        if (match[1] == "G") return *number > 71 ? kStrong : GpuTier{GPUPerformance::Medium, 5};
        // 760 has to be picked out before the next line, where it would fall below 860 and count
        // as weak.
        if (*number == 760 || *number >= 880) return kStrong;
        return *number < 860 ? kWeak : kMiddling;
    }
    return StartsWithPowerVR(name) ? kWeak : kStrong;
}

}  // namespace

GPUPerformance LightweightRPSystem::IsGoodGPU(const std::string& name, int& group) {
    const GpuTier tier = TierOf(name);
    group = tier.group;
    return tier.performance;
}

bool LightweightRPSystem::IsPowerVRGPU() {
    if (!_isPowerVR) _isPowerVR = StartsWithPowerVR(engine::Device::Current().graphics);
    return *_isPowerVR;
}
bool LightweightRPSystem::IsVivoPhone() {
    return engine::ToLower(engine::Device::Current().model).find("vivo") != std::string::npos;
}
bool LightweightRPSystem::IsAndroid11() {
    return engine::Device::Current().system.find("API-30") != std::string::npos;
}

void MaterialOptimize::OnSceneStart() {
    const LightweightRPSystem* system = LightweightRPSystem::Instance();
    if (!system || !system->isLightweightRP) return;
    const auto visuals = Object().GetAll<engine::Visual>();
    // The slot is an index into the list that ReplaceMaterial fetches anew, so both must see the
    // visuals in the same order.
    for (std::size_t slot = 0; slot < visuals.size(); ++slot)
        if (visuals[slot]->SharedMaterial() == BaseMaterial) ReplaceMaterial(static_cast<int>(slot));
}

// The first override that has a material and the right performance wins. Without one the visual
// keeps what it has.
void MaterialOptimize::ReplaceMaterial(int slot) {
    const LightweightRPSystem* system = LightweightRPSystem::Instance();
    for (const MaterialOverrideInfo& info : MaterialOverrides)
        if (system && info.Material && info.Performance == system->GetGPUPerformance())
            return Object().GetAll<engine::Visual>().at(slot)->SetMaterial(info.Material);
}

}  // namespace PimLibs
