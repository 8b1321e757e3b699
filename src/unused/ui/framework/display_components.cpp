/*
 * Adapts objects on canvases to the camera, the screen's edges and the unscaled clock, tests
 * touches against a picture, and rates devices. The components act in their scene and frame
 * callbacks. The margin and the sampled picture are remembered, so that the work is repeated only
 * when they change.
 */
#include "unused/ui/framework/display_components.h"

#include <cmath>

#include "engine/core/time.h"
#include "engine/input/screen.h"
#include "engine/render/camera.h"
#include "engine/render/foreground.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"

namespace PimLibs::UI {

DESCRIBE(WorldSpaceCanvas, scale)
DESCRIBE(PinToSafeArea, Enable)
DESCRIBE(TimeUnscaleMaterial, UnscaleTimeMaterial)
DESCRIBE(CustomShapeImage)

void WorldSpaceCanvas::OnSceneStart() {
    if (!Get<engine::Foreground>()) Object().Add<engine::Foreground>();
}

void WorldSpaceCanvas::OnLateFrame() {
    const auto camera = engine::Camera::Main();
    if (!camera) return;
    SetTurn(camera->Turn());
    // Uses the depth along the camera's view, not the straight distance: a scale of 0.1 at depth
    // 20 gives 2.
    Object().SetLocalScale(engine::Vec3::One() * scale *
                           Dot(Position() - camera->Position(), camera->Object().Forward()));
}

void PinToSafeArea::Apply() {
    const auto canvas = Object().GetAbove<engine::Canvas>();
    if (!Enable || !canvas) return;
    const engine::Vec2 screen = engine::Screen::Size();
    const engine::Vec4 unsafe = engine::Screen::UnsafeEdges();
    const float pixel = 1 / canvas->PixelsPerUnit();
    // On a wide screen z counts only when x isn't above 0; on a high one y gives way to w
    // likewise. An edge of 90 pixels at 3 pixels a unit becomes 30.
    const engine::Vec4 margin =
        screen.x >= screen.y ? engine::Vec4{unsafe.x * pixel, 0, unsafe.x > 0 ? 0 : unsafe.z * pixel, 0}
                             : engine::Vec4{0, unsafe.w > 0 ? 0 : unsafe.y * pixel, 0, unsafe.w * pixel};
    // Stores the new margin while comparing the old one, so the box is touched only on a change.
    if (!(std::exchange(applied, margin) == margin)) Get<engine::Box>()->SetMargin(margin);
}

void TimeUnscaleMaterial::OnFrame() {
    // After 90 seconds the quotient is 4.5, which wraps to 0.5.
    if (UnscaleTimeMaterial)
        UnscaleTimeMaterial->Set("_TimeUnscale", std::fmod(engine::Time::UnscaledNow() / 20, 4.0f));
}

bool CustomShapeImage::IsReachable(engine::Vec2 point, const engine::Rect& area) const {
    constexpr int kSide = 64;
    constexpr float kLeastAlpha = 0.1f;
    const auto& picture = Get<engine::Image>()->ShownPicture();
    // Without a picture, or outside the area, there is nothing to sample, and the point counts as
    // reachable.
    if (!picture || !area.Contains(point)) return true;
    if (std::exchange(drawn, picture) != picture) pixels = picture->Draw(kSide, kSide);
    // A share of 1 would give cell 64, one past the last.
    const auto cell = [](float share) { return std::clamp(engine::ToInt(share * kSide), 0, kSide - 1); };
    // Rows count from the top: a quarter down and halfway across is 16 * 64 + 32 = 1056.
    const std::uint32_t pixel =
        pixels[cell((area.Top() - point.y) / area.height) * kSide + cell((point.x - area.x) / area.width)];
    // The top byte is alpha; 26 of 255 is the least that passes.
    return static_cast<float>(pixel >> 24) / 255 >= kLeastAlpha;
}

PerformanceLevel DevicePerformance::EstimatePerformanceLevel(GraphicsTier tier, const engine::Device& device,
                                                             float screenWidth) {
    using enum PerformanceLevel;
    // Only the middle tier is judged by the device's figures.
    if (tier != GraphicsTier::Middle) return tier == GraphicsTier::Lowest ? Low : High;
    if (device.processorSpeed <= 1000 || device.cores < 2) return Low;
    const bool lacksMemory = device.memory < 512 || device.graphicsMemory < 250;
    // Processors in this band never reach High. Graphics memory of 300 on a width of 1080 gives
    // about 0.28, so Low.
    if (device.processorSpeed <= 1500)
        return lacksMemory || static_cast<float>(device.graphicsMemory) / screenWidth <= 0.3f ? Low : Medium;
    // A speed of 2000 with 8 cores makes 16000 and passes; with 4 cores it doesn't.
    return !lacksMemory && device.processorSpeed * device.cores > 15000 ? High : Medium;
}

}  // namespace PimLibs::UI
