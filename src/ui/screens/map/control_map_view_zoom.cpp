// The map is larger than the screen: one finger moves it, two zoom it.
#include <algorithm>

#include "engine/ui/canvas.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/screens/map/control_map_drag_ctrl.h"
#include "ui/screens/map/control_map_view.h"

namespace Orvale {

namespace {
constexpr float kLeastMapScale = 0.75f, kMostMapScale = 2;
constexpr float kZoomDrift = 0.005f;  // in the map's scale, each frame
}  // namespace

void ControlMapView::SetupScan() {
    engine::Canvas::LayoutNow();
    viewSize = Get<engine::Box>()->Size();
    const engine::Vec2 size = map->Size();
    if (viewSize.x <= 0 || viewSize.y <= 0) return;
    const float fit = std::min(size.x / viewSize.x, size.y / viewSize.y);
    const float scale = std::clamp(1 / (currentMapScale * fit), kLeastMapScale, kMostMapScale);
    map->Object().SetLocalScale(engine::Vec3::One() * scale);
    dragLimit = (size * scale - viewSize) / 2;
}

void ControlMapView::OnMapScale(float delta) {
    currentMapScale = std::clamp(currentMapScale + delta, mapScaleMin, mapScaleMax);
    SetupScan();
    OnMapDrag({});
}

void ControlMapView::OnMapDrag(engine::Vec2 delta) {
    if (QZ2TutorialController::IsRunning() || QuickTutorial::IsPlaying()) return;
    const engine::Vec2 wanted = root->Offset() + delta, limit{std::abs(dragLimit.x), std::abs(dragLimit.y)};
    root->SetOffset({std::clamp(wanted.x, -limit.x, limit.x), std::clamp(wanted.y, -limit.y, limit.y)});
}

// After a pinch it eases back from the ends of its range. It also follows a window that changes its size.
void ControlMapView::DriftZoom() {
    if (dragCtrl->IsScale()) return;
    if (currentMapScale < mapScaleMin + mapScaleOffset)
        OnMapScale(kZoomDrift);
    else if (currentMapScale > mapScaleMax - mapScaleOffset)
        OnMapScale(-kZoomDrift);
    else if (viewSize != Get<engine::Box>()->Size())
        OnMapScale(0);
}

}  // namespace Orvale
