#pragma once

#include "engine/core/event.h"
#include "engine/ui/widget.h"

namespace Orvale {

// Turns fingers on the world map, and the mouse's wheel, into requests to move and to zoom it.
class ControlMapDragCtrl : public engine::Widget {
    DESCRIBED(engine::Widget)
public:
    engine::Event<engine::Vec2> OnDragAction;
    engine::Event<float> OnScaleAction;
    bool IsScale() const { return isScale; }  // from a pinch until the last finger has left

    bool IsSolid() const override { return true; }
    bool ListensTo(Gesture gesture) const override { return gesture != Gesture::Press; }
    void OnDrag(const engine::Touch& touch) override;
    void OnWheel(engine::Vec2 turned) override;

private:
    void OnFrame() override;

    bool isScale = false;
    float lastScale = 0;  // between the two fingers
};

}  // namespace Orvale
