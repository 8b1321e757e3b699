/*
 * Turns the gap between two boxes into a scroll position from 0 to 1. Both boxes are measured in
 * the view's own space, the gap is divided by the length of content that doesn't fit, and the
 * share is added to the present scroll on one axis. The scrolling functions and the two
 * calculations all go through ScrollThatAligns, so they agree on where an item ends up.
 */
#include "unused/ui/parts/scroll_rect_extensions.h"

#include "engine/core/timer.h"

namespace Orvale::ScrollRectExtensions {

using engine::Box, engine::Rect, engine::Ref, engine::ScrollView, engine::Vec2;

namespace {

float Along(Axis axis, Vec2 both) { return axis == Axis::Horizontal ? both.x : both.y; }

Vec2 ScrollThatAligns(const ScrollView& view, const Box& item, const Box& target, Axis axis) {
    // Positive when the item lies to the right of the target or above it, and the scroll then has
    // to grow.
    const Vec2 way =
        TransformBoundsTo(item, view.Object()).Centre() - TransformBoundsTo(target, view.Object()).Centre();
    Vec2 scroll = view.Scroll();
    float& along = axis == Axis::Horizontal ? scroll.x : scroll.y;
    along = engine::Clamp01(along + NormalizeScrollDistance(view, axis, Along(axis, way)));
    return scroll;
}

}  // namespace

Rect TransformBoundsTo(const Box& source, const engine::SceneObject& target) {
    const Rect area = source.Area();
    Vec2 low{engine::kInfinity, engine::kInfinity}, high = low * -1;
    // All four corners are needed, because in a space turned against the box any of them may be
    // the lowest or the highest.
    for (const float x : {area.Left(), area.Right()})
        for (const float y : {area.Bottom(), area.Top()}) {
            const Vec2 corner = target.ToLocal(source.Object().ToWorld({x, y, 0})).XY();
            low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
            high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
        }
    return Rect::Between(low, high);
}

float NormalizeScrollDistance(const ScrollView& view, Axis axis, float distance) {
    const float hidden =
        Along(axis, TransformBoundsTo(view.Content(), view.Object()).Size() - view.Box().Size());
    // With content of 1000 in a view of 600, 400 is hidden, and a distance of 100 gives 0.25.
    return hidden > 0 ? distance / hidden : 0;
}

float CalculateHorizonTargetNormalizedPosition(const ScrollView& view, const Box& item, const Box& target) {
    return ScrollThatAligns(view, item, target, Axis::Horizontal).x;
}

float CalculateVerticalTargetNormalizedPosition(const ScrollView& view, const Box& item, const Box& target) {
    return ScrollThatAligns(view, item, target, Axis::Vertical).y;
}

void ScrollItemToTarget(ScrollView& view, Ref<Box> item, Ref<Box> target, float seconds,
                        Arrived centerComplete) {
    if (!view.IsActive() || !(view.GoesSideways() || view.GoesUpDown())) return;
    const auto start = [=, &view] {
        // The references were copied into the closure and are tested here, since either box may
        // have gone before the timer fires.
        if (!item || !target) return;
        // A view that goes both ways is scrolled sideways only.
        const Axis axis = view.GoesSideways() ? Axis::Horizontal : Axis::Vertical;
        view.ScrollTo(ScrollThatAligns(view, *item, *target, axis), seconds)
            .Flash(engine::Ease::OutFlash, 1)
            .OnEnd([=] {
                if (item && centerComplete) centerComplete(item->Object());
            });
    };
    engine::Timer::AfterReal(0, start, &view);
}

void ScrollToCenter(ScrollView& view, const Box& target, Axis axis) {
    view.SetScroll(ScrollThatAligns(view, target, view.Box(), axis));
}

void ScrollToCeneter(ScrollView& view, const Box& target) { ScrollToCenter(view, target, Axis::Vertical); }

}  // namespace Orvale::ScrollRectExtensions
