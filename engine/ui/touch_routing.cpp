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

// Hands each finger to the widgets, apart from all others. What it came down on decides who can have it: the
// nearest widget from there upward that listens to presses, and when the finger moves on, the nearest one
// that can be dragged that way.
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
    Ref<Widget> touched, pressed, dragged;
    bool mayClick = true;
};
PerRun<std::map<int, Finger>> fingers;

float DragThreshold() { return Screen::Size().y * 0.015f; }

// A handler may take widgets away, its own too.
void Tell(const Ref<Widget>& widget, void (Widget::*handler)(const Touch&), const Touch& touch) {
    if (Widget* listener = widget.Get()) Contain(listener, [&] { (listener->*handler)(touch); });
}

void LetGo(Finger& finger, const Touch& touch) {
    Tell(std::exchange(finger.pressed, {}), &Widget::OnRelease, touch);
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
    if (finger.pressed) Clicks::NoteWidget(finger.pressed.Get());
    Tell(finger.pressed, &Widget::OnPress, touch);
    if (finger.pressed && finger.pressed->CapturesTouch() &&
        (finger.pressed->ListensTo(Gesture::DragSideways) || finger.pressed->ListensTo(Gesture::DragUpDown)))
        BeginDrag(finger, finger.pressed, touch);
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
    if (finger.pressed && !finger.pressed->CapturesTouch() &&
        !finger.pressed->Box().AreaOnScreen().Contains(touch.position))
        LetGo(finger, touch);
}

void End(Finger& finger, const Touch& touch) {
    const Ref<Widget> pressed = finger.pressed;
    Tell(std::exchange(finger.dragged, {}), &Widget::OnDragEnd, touch);
    LetGo(finger, touch);
    if (pressed && pressed->IsActive() && finger.mayClick && !Input::IsBlocked())
        Tell(pressed, &Widget::OnClick, touch);
}

const FrameJob touchJob(FramePart::Input, [] {
    Input::NextFrame();
    for (const Touch& now : std::vector(Input::Touches())) {  // a handler may block all of them
        if (now.finger == MouseAim::kFinger) continue;
        Finger& finger = (*fingers)[now.finger];
        Touch touch = now;
        if (touch.Began()) {
            Begin(finger, touch);
            Input::SetOnWidget(touch.finger, touch.isOnWidget);
        }
        Follow(finger, touch);
        if (touch.Ended()) End(finger, touch);
    }
    if (const Vec2 turned = Input::Wheel(); !(turned == Vec2{}) && !MouseAim::IsOn())
        if (const Ref<Widget> touched = Canvas::WidgetAt(Input::MousePosition()))
            if (const Ref<Widget> listener = FindListener(*touched, Gesture::Wheel))
                Contain(listener.Get(), [&] { listener->OnWheel(turned); });
});

}  // namespace

}  // namespace engine
