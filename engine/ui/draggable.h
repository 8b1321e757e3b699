#pragma once

#include "engine/ui/widget.h"

namespace engine {

// Its object follows the finger that came down on it, and stays whole on the screen.
class Draggable final : public Widget {
    DESCRIBED(Widget)
public:
    bool IsSolid() const override { return true; }
    bool ListensTo(Gesture gesture) const override { return gesture != Gesture::Wheel; }
    bool CapturesTouch() const override { return true; }
    void OnPress(const Touch& touch) override;
    void OnDrag(const Touch& touch) override;

private:
    Vec2 grip;  // from the box's corner to the finger, in pixels
};

}  // namespace engine
