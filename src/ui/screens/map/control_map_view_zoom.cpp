// The map is larger than the screen. The player moves it with one finger, and zooms it with two.
#include <algorithm>

#include "engine/ui/canvas.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/screens/map/control_map_drag_ctrl.h"
#include "ui/screens/map/control_map_view.h"

namespace Orvale {

namespace {
constexpr float kLeastMapScale = 0.75f, kMostMapScale = 2;  // times the size of the map in the template
constexpr float kZoomDrift = 0.005f;                        // how much currentMapScale changes in a frame
}  // namespace

// currentMapScale says how much of the map is seen. With 0.8, the screen shows 0.8 of the map's width and no
// larger part of its height, or the other way round. Only the limits of the scale can change this.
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
    constexpr engine::Vec2 kNoMove;
    OnMapDrag(kNoMove);  // a smaller map can't be as far from the middle as before
}

void ControlMapView::OnMapDrag(engine::Vec2 delta) {
    if (QZ2TutorialController::IsRunning() || QuickTutorial::IsPlaying()) return;
    // `dragLimit` is negative in a direction in which the map is smaller than the screen.
    const engine::Vec2 wanted = root->Offset() + delta, limit{std::abs(dragLimit.x), std::abs(dragLimit.y)};
    root->SetOffset({std::clamp(wanted.x, -limit.x, limit.x), std::clamp(wanted.y, -limit.y, limit.y)});
}

// After a pinch the zoom slowly leaves the ends of its range, until it is `mapScaleOffset` away from them. If
// the window has changed its size, the map is fitted into it again.
void ControlMapView::DriftZoom() {
    if (dragCtrl->IsScale()) return;
    if (currentMapScale < mapScaleMin + mapScaleOffset)
        OnMapScale(kZoomDrift);
    else if (currentMapScale > mapScaleMax - mapScaleOffset)
        OnMapScale(-kZoomDrift);
    else if (viewSize != Get<engine::Box>()->Size())
        OnMapScale(/*delta=*/0);
}

}  // namespace Orvale
