#pragma once

#include "engine/ui/widget.h"

namespace engine {

// The top object of a screen has a Canvas: everything below it is laid out and painted flat, in front of
// the world. Canvases with a higher order lie in front. If the order is the same, the canvas that was
// switched on later lies in front.
//
// Lengths are in units: on a screen of the reference size, a unit is a pixel. Unless `match` is set, other
// screens show at least as many units: a wider screen has more room at the sides, and a higher one above and
// below.
class Canvas final : public Component {
    DESCRIBED(Component)
public:
    static constexpr bool kToleratesAbsence = true;  // calls through an empty Ref<Canvas> do nothing

    int Order() const { return order; }
    void SetOrder(int next) { order = next; }
    // Whether a canvas within another one uses its own order. Otherwise its order is ignored, and it is
    // painted together with its parent.
    bool HasOwnOrder() const { return ownOrder; }
    void SetOwnOrder(bool own) { ownOrder = own; }
    float PixelsPerUnit() const;
    void SetReferenceSize(Vec2 size);

    // Changes are laid out at the end of the frame. Code that needs the new sizes and
    // places earlier calls LayoutNow.
    static void LayoutNow();
    static void LayoutSoon();             // asks for a layout at the end of the frame
    static std::uint64_t LatestChange();  // a number that each LayoutSoon increases

    // True for an enabled canvas that lies within another one and has no order of its own.
    bool PaintsWithParent() const { return IsEnabled() && !ownOrder && !IsTop(); }

    // ---- For the code that shows the screen and handles touches.
    static void PaintAll(Painter& painter);
    // The frontmost solid widget at a point of the screen.
    static Ref<Widget> WidgetAt(Vec2 point);

private:
    friend class Box;

    void OnEnable() override;
    void OnDisable() override;
    static std::vector<Canvas*> BackToFront();
    bool IsTop() const;  // whether the canvas is not within another one
    void Place();        // makes the canvas cover the screen

    int order = 0;
    bool ownOrder = false;
    Vec2 referenceSize{1920, 1080};
    std::uint64_t treeVersion = 0;  // SceneObject::TreeVersion at the last layout
    // How the reference size fits the screen. 0: its width is the screen's width, 1: its height is the
    // screen's height, between them a mixture. Below 0: all of it is visible.
    float match = -1;
};

}  // namespace engine
