#pragma once

#include "engine/input/input.h"
#include "engine/ui/box.h"

namespace engine {

class Painter;

// The base of all components of the UI, which show something, take touches or arrange objects on a canvas.
// Calls through an empty Ref to a widget are logged and do nothing, as for all types with kToleratesAbsence.
class Widget : public Component {
    DESCRIBED(Component)
public:
    static constexpr bool kToleratesAbsence = true;

    void SetActive(bool active);  // switches the whole object on or off, with everything below it
    // The area that the object takes; a missing box is added. This function hides the type engine::Box from
    // widgets, so they write its full name.
    engine::Box& Box() const;
    // False while this widget is switched off or takes no input, or a canvas group on or above it takes none.
    bool IsInteractable() const;
    void SetInteractable(bool interactable);

    // ---- What the kinds of widgets override. Positions and areas are relative to the object's own position.

    // How much room the widget needs. Texts wrap at `maxWidth`; kInfinity means that they don't wrap.
    virtual Vec2 ContentSize(float maxWidth) const;
    // Sets up the painter for the object and everything below it, for example with a clip or a fade.
    virtual void Surround(Painter& painter, const Rect& area) const;
    virtual void Paint(Painter& painter, const Rect& area) const;
    virtual void PaintOver(Painter&, const Rect&) const {}  // paints in front of everything below the object
    // Sets up the painter for one child. `place` is the child's position, without a size; `number` counts the
    // children that are painted, from 0.
    virtual void SurroundChild(Painter&, const Rect& /*place*/, int /*number*/) const {}

    // A solid widget takes the touches in its area. Others let them through to what lies behind.
    virtual bool IsSolid() const { return false; }
    // False where neither this object nor anything below it can be touched.
    virtual bool IsReachable(Vec2 /*point*/, const Rect& /*area*/) const { return true; }

    // A gesture is offered to the frontmost solid widget on which the finger came down, and then to the
    // widgets above it in the tree. The first widget that listens to this gesture gets it. A widget that
    // captures touches keeps a finger that came down on it, wherever the finger moves, and the drag begins at
    // once.
    enum class Gesture { Press, DragSideways, DragUpDown, Wheel };
    virtual bool ListensTo(Gesture) const { return false; }
    virtual bool CapturesTouch() const { return false; }
    virtual void OnPress(const Touch&) {}
    virtual void OnRelease(const Touch&) {}  // also when the finger leaves, or begins to drag another widget
    virtual void OnClick(const Touch&) {}    // the finger was lifted on the widget, without having dragged
    virtual void OnDragBegin(const Touch&) {}
    virtual void OnDrag(const Touch&) {}
    virtual void OnDragEnd(const Touch&) {}
    virtual void OnWheel(Vec2) {}  // with the notches by which the wheel turned, right and up

protected:
    void OnEnable() override;
    // Has to be called when ContentSize may give another size: boxes that depend on it are laid out anew.
    void ContentChanged();
    Vec2 PointOf(const Touch& touch) const;  // where the finger is, relative to the object's own position

    bool interactable = true;
};

// A widget with a colour of its own.
class ColouredWidget : public Widget {
    DESCRIBED(Widget)
public:
    const engine::Colour& Colour() const { return colour; }
    void SetColour(const engine::Colour& next);
    void SetAlpha(float alpha) { SetColour(colour.WithAlpha(alpha)); }

    Tween FadeTo(float alpha, float seconds);
    Tween ColourTo(const engine::Colour& colour, float seconds);

protected:
    explicit ColouredWidget(const engine::Colour& colour = Colour::White()) : colour(colour) {}

    // How much is left of the alpha that the template gave this widget, from 0 to 1. Rims and other parts
    // with a colour of their own are multiplied by this, so that they fade together with the widget.
    float Presence() const;

    engine::Colour colour;

private:
    float givenAlpha = -1;  // the alpha from the template; -1 as long as code has not changed the colour
};

}  // namespace engine
