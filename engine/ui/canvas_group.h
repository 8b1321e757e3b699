#pragma once

#include "engine/ui/widget.h"

namespace engine {

// Fades an object together with everything below it, and decides whether they take touches.
class CanvasGroup final : public Widget {
    DESCRIBED(Widget)
public:
    float Alpha() const { return alpha; }
    void SetAlpha(float next) { alpha = next; }
    Tween FadeTo(float alpha, float seconds);

    // If the group does not block touches, they go to what lies behind all of its widgets.
    bool BlocksTouches() const { return blocksTouches; }
    void SetBlocksTouches(bool blocks) { blocksTouches = blocks; }
    // If the group allows no input, its widgets still take touches, but do nothing. AllowsInput ignores the
    // groups above this one; Widget::IsInteractable asks them all.
    bool AllowsInput() const { return interactable; }

    void Surround(Painter& painter, const Rect& area) const override;
    bool IsReachable(Vec2, const Rect&) const override { return blocksTouches; }

private:
    float alpha = 1;
    bool blocksTouches = true;
};

// Cuts off everything below its object that lies outside of its box: this is neither painted nor touched.
class Mask final : public Widget {
    DESCRIBED(Widget)
public:
    void Surround(Painter& painter, const Rect& area) const override;
    bool IsReachable(Vec2 point, const Rect& area) const override { return area.Contains(point); }
};

// Dims its box except for a hole around another box, which the player is asked to tap. Only
// the hole lets touches through.
class CutOut final : public ColouredWidget {
    DESCRIBED(ColouredWidget)
public:
    CutOut();
    void SetHole(Ref<engine::Box> next) { hole = std::move(next); }

    void Paint(Painter& painter, const Rect& area) const override;
    bool IsSolid() const override { return true; }
    bool IsReachable(Vec2 point, const Rect&) const override { return !HoleArea().Contains(point); }

private:
    Rect HoleArea() const;

    Ref<engine::Box> hole;  // the box to tap
    float corner = 27;      // the radius of the hole's round corners
    float around = 12;      // how much larger the hole is than the box to tap, on each side
};

}  // namespace engine
