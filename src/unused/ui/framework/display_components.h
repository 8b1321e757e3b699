#pragma once

#include "engine/host/device.h"
#include "engine/render/material.h"
#include "engine/ui/widget.h"

// Small components for what stands on canvases.
namespace PimLibs::UI {

// Turns its object to the camera, scales it so that it looks the same at any distance, and draws it over the
// scene.
class WorldSpaceCanvas : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override;
    void OnLateFrame() override;

    float scale = 1;
};

// Keeps its box clear of the notch: the left one on a wide screen, the upper one on a high screen.
class PinToSafeArea : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnCreate() override { Apply(); }
    void OnLateFrame() override { Apply(); }
    void Apply();

    bool Enable = false;
    engine::Vec4 applied;
};

// Gives a material a clock that goes on in pauses: "_TimeUnscale" rises from 0 to 4 in 80 seconds.
class TimeUnscaleMaterial : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnFrame() override;

    engine::Ref<engine::Material> UnscaleTimeMaterial;
};

// Lets touches through where the picture of the image on its object is clear. It has to stand on that object.
class CustomShapeImage : public engine::Widget {
    DESCRIBED(engine::Widget)
public:
    bool IsReachable(engine::Vec2 point, const engine::Rect& area) const override;

private:
    mutable engine::Ref<engine::Picture> drawn;
    mutable std::vector<std::uint32_t> pixels;
};

enum class PerformanceLevel { VeryLow, Low, Medium, High, VeryHigh };

struct DevicePerformance {
    enum class GraphicsTier { Lowest, Middle, Highest };
    static PerformanceLevel EstimatePerformanceLevel(GraphicsTier tier, const engine::Device& device,
                                                     float screenWidth);
};

struct GenericConstants {
    static constexpr const char* NotAvailable = "N/A";
};

}  // namespace PimLibs::UI
