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
    bool LetsUse() const { return interactable; }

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

}  // namespace engine
