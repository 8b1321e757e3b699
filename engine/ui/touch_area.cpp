/*
 * Passes each touch first to the call from data, then to the event for code. `isPressed` is
 * updated before both, so handlers that ask IsPressed get the new state.
 */
#include "engine/ui/touch_area.h"

namespace engine {

DESCRIBE(TouchArea, press, release, click, drag)

void TouchArea::OnPress(const Touch& touch) {
    isPressed = true;
    press.Run(Object());
    pressed.Raise(touch);
}
void TouchArea::OnRelease(const Touch& touch) {
    isPressed = false;
    release.Run(Object());
    released.Raise(touch);
}
void TouchArea::OnClick(const Touch& touch) {
    click.Run(Object());
    clicked.Raise(touch);
}
void TouchArea::OnDrag(const Touch& touch) {
    drag.Run(Object(), Value::List{touch.moved.x, touch.moved.y});
    dragged.Raise(touch);
}

}  // namespace engine
