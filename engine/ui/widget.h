#pragma once

#include "engine/input/input.h"
#include "engine/ui/box.h"

namespace engine {

class Painter;

// A part of an object on a canvas: something that is seen, takes touches or says where other things are. An
// absent widget does nothing when it is used.
class Widget : public Component {
    DESCRIBED(Component)
public:
    static constexpr bool kToleratesAbsence = true;

    void SetActive(bool active);  // the object, with everything below it
    engine::Box& Box() const;     // the area it takes
    // False while it, or a canvas group above it, takes no input.
    bool IsInteractable() const;
    void SetInteractable(bool interactable);

    // ---- What kinds of widgets override. Areas are seen from the object's own position.

    virtual Vec2 ContentSize(float maxWidth) const;  // how much room it needs
    // What holds for the object and all below it: a clip, a fade.
    virtual void Surround(Painter& painter, const Rect& area) const;
    virtual void Paint(Painter& painter, const Rect& area) const;
    virtual void PaintOver(Painter&, const Rect&) const {}           // after all that is below the object
    virtual void SurroundChild(Painter&, const Rect&, int) const {}  // where it stands, and its number

    // Whether touches end here, or go on to what lies behind; and whether they get as far as this object and
    // what is below it.
    virtual bool IsSolid() const { return false; }
    virtual bool IsReachable(Vec2 point, const Rect& area) const { return (void)point, (void)area, true; }

    // A touch that ends on a solid widget goes to the nearest one, there or above, that listens to what the
    // finger does. One that captures it has it wherever it moves, and is dragged from the first moment.
    enum class Gesture { Press, DragSideways, DragUpDown, Wheel };
    virtual bool ListensTo(Gesture) const { return false; }
    virtual bool CapturesTouch() const { return false; }
    virtual void OnPress(const Touch&) {}
    virtual void OnRelease(const Touch&) {}  // also when the finger leaves, or begins to drag something else
    virtual void OnClick(const Touch&) {}    // released where it was pressed, and not dragged
    virtual void OnDragBegin(const Touch&) {}
    virtual void OnDrag(const Touch&) {}
    virtual void OnDragEnd(const Touch&) {}
    virtual void OnWheel(Vec2) {}

protected:
    void OnEnable() override;
    // The wanted size may be another: boxes that follow it are laid out anew.
    void ContentChanged();
    Vec2 PointOf(const Touch& touch) const;  // seen from the object's own position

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

    float Presence() const;  // how much is left of the alpha that data gave it: rims and shadows fade with it

    engine::Colour colour;

private:
    float givenAlpha = -1;  // known from the first change on
};

}  // namespace engine
