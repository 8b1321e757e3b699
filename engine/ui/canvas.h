#pragma once

#include "engine/ui/widget.h"

namespace engine {

// The top of everything flat: what is below it is laid out and shown on the screen, above the world. Canvases
// with a higher order lie in front; of two with the same, the one that was switched on later.
//
// A unit is a pixel on a screen of the reference size. Other screens show at least that much: a wider one has
// room at the sides, a higher one above and below.
class Canvas final : public Component {
    DESCRIBED(Component)
public:
    static constexpr bool kToleratesAbsence = true;

    int Order() const { return order; }
    void SetOrder(int next) { order = next; }
    bool HasOwnOrder() const { return ownOrder; }
    void SetOwnOrder(bool own) { ownOrder = own; }
    float PixelsPerUnit() const;
    void SetReferenceSize(Vec2 size);

    // Layout follows every change by itself, at the end of the frame. This does it at once, for code that has
    // to know sizes and places now.
    static void LayoutNow();
    static void LayoutSoon();
    static std::uint64_t LatestChange();  // another number after each LayoutSoon

    // False for one that stands above others, or below them, by an order of its own.
    bool PaintsWithParent() const { return IsEnabled() && !ownOrder && !IsTop(); }

    // ---- For the host.
    static void PaintAll(Painter& painter);
    // The frontmost solid widget at a point of the screen.
    static Ref<Widget> WidgetAt(Vec2 point);

private:
    friend class Box;

    void OnEnable() override;
    void OnDisable() override;
    static std::vector<Canvas*> BackToFront();
    bool IsTop() const;  // not within another canvas
    void Place();

    int order = 0;
    bool ownOrder = false;  // within another canvas: shown by its own order all the same
    Vec2 referenceSize{1920, 1080};
    std::uint64_t treeVersion = 0;  // of the last layout
    float match = -1;  // 0: only the width counts, 1: only the height; below 0: at least the reference size
};

}  // namespace engine
