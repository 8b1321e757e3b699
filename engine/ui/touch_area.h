#pragma once

#include "engine/core/event.h"
#include "engine/ui/widget.h"
#include "engine/ui/widget_call.h"

namespace engine {

// An invisible area that tells game code about its touches, for example to aim with a finger, or
// to fire as long as the finger is down. A finger that came down on the area belongs to it until
// it is lifted, wherever it moves.
//
//     fire->pressed.Add(this, &Hud::OnFireDown);       or in data  "press": "OnFireDown"
class TouchArea final : public Widget {
    DESCRIBED(Widget)
public:
    Event<const Touch&> pressed, released, clicked;
    Event<const Touch&> dragged;  // `moved` of the touch is the way since the last frame

    bool IsPressed() const { return isPressed; }

    bool IsSolid() const override { return true; }
    bool ListensTo(Gesture gesture) const override { return gesture != Gesture::Wheel; }
    bool CapturesTouch() const override { return true; }
    void OnPress(const Touch& touch) override;
    void OnRelease(const Touch& touch) override;
    void OnClick(const Touch& touch) override;
    void OnDrag(const Touch& touch) override;

private:
    void OnDisable() override { isPressed = false; }

    // From data. Only `drag` has an argument: the way since the last frame as [x, y], in pixels.
    WidgetCall press, release, click, drag;
    bool isPressed = false;
};

}  // namespace engine
