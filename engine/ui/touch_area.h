#pragma once

#include "engine/core/event.h"
#include "engine/ui/widget.h"
#include "engine/ui/widget_call.h"

namespace engine {

// An unseen area whose touches game code hears of: to aim with a finger, or to fire for as long as it stays.
// It keeps a finger that came down on it, wherever that moves.
//
//     fire->pressed.Add(this, &Hud::OnFireDown);       or in data  "press": "OnFireDown"
class TouchArea final : public Widget {
    DESCRIBED(Widget)
public:
    Event<const Touch&> pressed, released, clicked;
    Event<const Touch&> dragged;  // touch.moved since the last frame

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

    WidgetCall press, release, click, drag;
    bool isPressed = false;
};

}  // namespace engine
