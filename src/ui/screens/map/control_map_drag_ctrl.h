#pragma once

#include "engine/core/event.h"
#include "engine/ui/widget.h"

namespace Orvale {

// Watches touches on the world map, and asks the map to move or to zoom: one finger moves the map, two
// fingers or the mouse wheel zoom it.
class ControlMapDragCtrl : public engine::Widget {
    DESCRIBED(engine::Widget)
public:
    engine::Event<engine::Vec2> OnDragAction;  // the map has to move by this many pixels (at 1080 lines)
    // The map's scale has to change by this number. It is negative to show the map larger: see
    // ControlMapView::currentMapScale.
    engine::Event<float> OnScaleAction;
    // True from the moment when two fingers touch the map until all fingers have left the map. So a finger
    // that stays after a zoom doesn't move the map.
    bool IsScale() const { return isScale; }

    bool IsSolid() const override { return true; }
    bool ListensTo(Gesture gesture) const override { return gesture != Gesture::Press; }
    void OnDrag(const engine::Touch& touch) override;
    void OnWheel(engine::Vec2 turned) override;

private:
    void OnFrame() override;

    bool isScale = false;
    float lastScale = 0;  // the last distance between the two fingers; 0 after a finger has come or gone
};

}  // namespace Orvale
