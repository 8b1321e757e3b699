#pragma once

#include "engine/render/visual.h"
#include "ui/framework/systems.h"

namespace PimLibs {

DESCRIBED_ENUM(GPUPerformance, int, Low = 0, Medium = 1, High = 2)

// How much a phone's graphics can do.
class LightweightRPSystem : public SystemOf<LightweightRPSystem> {
public:
    void Setup() override {}
    bool IsReady() const override { return isLightweightRP; }

    GPUPerformance GetGPUPerformance() const { return gpuPerformance; }
    int GetGPUGroup() const { return performanceGroup; }
    static GPUPerformance IsGoodGPU(const std::string& name, int& group);

    // One combination of phone, system and graphics can't bear other graphics settings.
    bool IsDisableGraphicSetting() { return IsVivoPhone() && IsPowerVRGPU() && IsAndroid11(); }
    bool IsPowerVRGPU();
    static bool IsVivoPhone();
    static bool IsAndroid11();

    bool isLightweightRP = false;  // the game draws with the lightweight pipeline
    std::string gpuName;
    GPUPerformance gpuPerformance = GPUPerformance::Medium;
    int performanceGroup = 3;  // 1 is the best, 5 the weakest

private:
    std::optional<bool> _isPowerVR;
};

struct GPUInfo {
    DESCRIBED_RECORD()
    std::string Name;
    GPUPerformance Performance = GPUPerformance::Low;
    int PerformanceGroup = 0;
};

class GPUPerformanceData : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    std::vector<GPUInfo> Infos;
};

struct MaterialOverrideInfo {
    DESCRIBED_RECORD()
    engine::Ref<engine::Material> Material;
    GPUPerformance Performance = GPUPerformance::Low;
};

// Gives what is drawn on this object another material where the graphics can do less or more.
class MaterialOptimize : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ReplaceMaterial(int slot);  // of the visuals on this object

    engine::Ref<engine::Material> BaseMaterial;
    std::vector<MaterialOverrideInfo> MaterialOverrides;

private:
    void OnSceneStart() override;
};

}  // namespace PimLibs
