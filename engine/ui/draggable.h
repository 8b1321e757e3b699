#pragma once

#include "engine/ui/widget.h"

namespace engine {

// The player can drag the object of this component across the screen, but not over the screen's edge.
class Draggable final : public Widget {
    DESCRIBED(Widget)
public:
    bool IsSolid() const override { return true; }
    bool ListensTo(Gesture gesture) const override { return gesture != Gesture::Wheel; }
    bool CapturesTouch() const override { return true; }
    void OnPress(const Touch& touch) override;
    void OnDrag(const Touch& touch) override;

private:
    Vec2 grip;  // from the box's lower left corner to the finger, in pixels
};

}  // namespace engine
