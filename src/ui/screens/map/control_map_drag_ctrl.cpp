#include "ui/screens/map/control_map_drag_ctrl.h"

namespace Orvale {

DESCRIBE(ControlMapDragCtrl)

namespace {
constexpr float kPanPerPixel = 0.5f;  // the map moves half as far as the finger
// How much the map's scale changes for each pixel by which two fingers move apart, and for each notch of the
// wheel.
constexpr float kZoomPerPixel = -0.001f, kZoomPerNotch = -0.025f;
}  // namespace

void ControlMapDragCtrl::OnDrag(const engine::Touch& touch) {
    if (!isScale) OnDragAction(touch.moved * kPanPerPixel);
}

void ControlMapDragCtrl::OnWheel(engine::Vec2 turned) { OnScaleAction(turned.y * kZoomPerNotch); }

void ControlMapDragCtrl::OnFrame() {
    const auto& touches = engine::Input::Touches();
    // When a finger comes or goes, the distance jumps. This must not zoom the map.
    for (const engine::Touch& touch : touches)
        if (touch.Began() || touch.Ended()) lastScale = 0;
    if (touches.empty()) isScale = false;
    if (touches.size() != 2) return;
    isScale = true;
    const float distance = Distance(touches[0].position, touches[1].position);
    if (lastScale > 0 && distance != lastScale) OnScaleAction((distance - lastScale) * kZoomPerPixel);
    lastScale = distance;
}

}  // namespace Orvale
