#pragma once

#include "engine/ui/widget.h"

namespace engine {

// What holds for an object and everything below it: how visible it is, and whether it takes touches.
class CanvasGroup final : public Widget {
    DESCRIBED(Widget)
public:
    float Alpha() const { return alpha; }
    void SetAlpha(float next) { alpha = next; }
    Tween FadeTo(float alpha, float seconds);

    bool BlocksTouches() const { return blocksTouches; }
    void SetBlocksTouches(bool blocks) { blocksTouches = blocks; }  // else they go to what lies behind
    bool AllowsInput() const { return interactable; }               // itself; those above it may not

    void Surround(Painter& painter, const Rect& area) const override;
    bool IsReachable(Vec2, const Rect&) const override { return blocksTouches; }

private:
    float alpha = 1;
    bool blocksTouches = true;
};

// Cuts off what stands out of its box, for the eye and for touches.
class Mask final : public Widget {
    DESCRIBED(Widget)
public:
    void Surround(Painter& painter, const Rect& area) const override;
    bool IsReachable(Vec2 point, const Rect& area) const override { return area.Contains(point); }
};

// Dims all of its box but a hole around another one, through which touches get too: "tap here".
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

    Ref<engine::Box> hole;
    float corner = 27, around = 12;
};

}  // namespace engine
