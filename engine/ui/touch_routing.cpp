#include "engine/ui/touch_routing.h"

#include <cstdlib>
#include <map>

#include "engine/core/contain.h"
#include "engine/core/frame_loop.h"
#include "engine/core/per_run.h"
#include "engine/input/clicks.h"
#include "engine/input/mouse_aim.h"
#include "engine/input/screen.h"
#include "engine/ui/canvas.h"

// Tells widgets what the fingers do. Each finger is handled by itself. The search for its widgets begins at
// the solid widget on which the finger came down, and goes up through the parents:
// - The nearest widget that listens to presses hears of the press, the release and the click.
// - When the finger moves on, the nearest widget that can be dragged in this direction hears of the drag.
//   If this is another widget than the pressed one, the pressed widget is released.
namespace engine {

Ref<Widget> FindListener(const Widget& touched, Widget::Gesture gesture) {
    for (const SceneObject* object = &touched.Object(); object; object = object->Parent())
        for (Component* component : object->Components()) {
            if (!component->IsEnabled() || !component->IsA(Widget::DescribedType())) continue;
            Widget& widget = static_cast<Widget&>(*component);
            if (widget.ListensTo(gesture)) return widget.IsInteractable() ? &widget : nullptr;
        }
    return {};
}

namespace {

using Gesture = Widget::Gesture;

struct Finger {
    Ref<Widget> touched;           // the solid widget on which the finger came down
    Ref<Widget> pressed, dragged;  // the widgets that hear of this finger at present
    bool mayClick = true;          // false once the finger has dragged something
};
PerRun<std::map<int, Finger>> fingers;

float DragThreshold() { return Screen::Size().y * 0.015f; }  // pixels that a finger may move in a click

// Calls a handler of a widget, unless the widget is gone: handlers may destroy any widget, also their own.
// Contain logs an error of the handler, so that the other widgets still hear of their touches.
void Tell(const Ref<Widget>& widget, void (Widget::*handler)(const Touch&), const Touch& touch) {
    if (Widget* listener = widget.Get()) Contain(listener, [&] { (listener->*handler)(touch); });
}

void LetGo(Finger& finger, const Touch& touch) {
    const Ref<Widget> pressed = std::exchange(finger.pressed, {});
    Tell(pressed, &Widget::OnRelease, touch);
}

void BeginDrag(Finger& finger, const Ref<Widget>& widget, const Touch& touch) {
    finger.dragged = widget;
    if (finger.pressed != widget) LetGo(finger, touch);
    Tell(widget, &Widget::OnDragBegin, touch);
}

void Begin(Finger& finger, Touch& touch) {
    finger = {};
    finger.touched = Canvas::WidgetAt(touch.start);
    touch.isOnWidget = static_cast<bool>(finger.touched);
    if (!finger.touched) return;
    finger.pressed = FindListener(*finger.touched, Gesture::Press);
    if (finger.pressed) Clicks::NoteWidget(finger.pressed.Get());  // see Clicks::areOnOneWidget
    Tell(finger.pressed, &Widget::OnPress, touch);
    if (!finger.pressed || !finger.pressed->CapturesTouch()) return;
    const bool canBeDragged =
        finger.pressed->ListensTo(Gesture::DragSideways) || finger.pressed->ListensTo(Gesture::DragUpDown);
    if (canBeDragged) BeginDrag(finger, finger.pressed, touch);
}

void Follow(Finger& finger, const Touch& touch) {
    const Vec2 way = touch.position - touch.start;
    const bool hasMoved = way.Length() > DragThreshold();
    if (hasMoved && finger.touched && !finger.dragged) {
        const bool isSideways = std::abs(way.x) > std::abs(way.y);
        const Ref<Widget> next =
            FindListener(*finger.touched, isSideways ? Gesture::DragSideways : Gesture::DragUpDown);
        if (next) BeginDrag(finger, next, touch);
    }
    if (finger.dragged && hasMoved) finger.mayClick = false;
    if (finger.dragged && !(touch.moved == Vec2{})) Tell(finger.dragged, &Widget::OnDrag, touch);
    if (!finger.pressed || finger.pressed->CapturesTouch()) return;
    const bool hasLeft = !finger.pressed->Box().AreaOnScreen().Contains(touch.position);
    if (hasLeft) LetGo(finger, touch);
}

void End(Finger& finger, const Touch& touch) {
    const Ref<Widget> pressed = finger.pressed;
    const Ref<Widget> dragged = std::exchange(finger.dragged, {});
    Tell(dragged, &Widget::OnDragEnd, touch);
    LetGo(finger, touch);
    // Input::Block ends all touches, but these make no clicks.
    if (pressed && pressed->IsActive() && finger.mayClick && !Input::IsBlocked())
        Tell(pressed, &Widget::OnClick, touch);
}

const FrameJob touchJob(FramePart::Input, [] {
    Input::NextFrame();
    // The list is copied, because a handler may block all touches.
    for (const Touch& now : std::vector(Input::Touches())) {
        if (now.finger == MouseAim::kFinger) continue;  // the mouse that aims never touches widgets
        Finger& finger = (*fingers)[now.finger];
        Touch touch = now;
        if (touch.Began()) {
            Begin(finger, touch);
            Input::SetOnWidget(touch.finger, touch.isOnWidget);
        }
        Follow(finger, touch);
        if (touch.Ended()) End(finger, touch);
    }
    // The wheel goes to the nearest widget under the mouse that listens to it.
    if (const Vec2 turned = Input::Wheel(); !(turned == Vec2{}) && !MouseAim::IsOn())
        if (const Ref<Widget> touched = Canvas::WidgetAt(Input::MousePosition()))
            if (const Ref<Widget> listener = FindListener(*touched, Gesture::Wheel))
                Contain(listener.Get(), [&] { listener->OnWheel(turned); });
});

}  // namespace

}  // namespace engine
