#pragma once

#include "engine/core/event.h"
#include "engine/ui/widget.h"

namespace engine {

// Shows a part of a larger content. The content is the first child of the view's object, unless data names
// another object. The player drags the content with a finger. If he lets go while it moves, the content
// glides on. The content can be dragged a little beyond its ends, and then comes back. A view as high as its
// content ("content" as its height) is never higher than the screen. If the view is not interactable, the
// content can't be dragged, but still takes taps.
class ScrollView final : public Widget {
    DESCRIBED(Widget)
public:
    engine::Box& Content() const;

    // Which part of the content is seen: 0 is its left or lower end, and 1 its right or upper end.
    Vec2 Scroll() const;
    void SetScroll(Vec2 scroll);
    Tween ScrollTo(Vec2 scroll, float seconds);
    // Brings the target as near to the middle of the view as the ends of the content allow.
    Tween ScrollTo(const engine::Box& target, float seconds);
    Vec2 ScrollFor(const engine::Box& target) const;  // the value of Scroll to which ScrollTo(target) leads
    void Stop() { speed = {}; }                       // the content no longer glides
    Event<Vec2> moved;                                // with the new value of Scroll
    bool GoesSideways() const;
    bool GoesUpDown() const;
    bool IsDragged() const;

    // With `pages`, each child of the content is a page, and the view always comes to
    // rest with one page in its middle.
    int Page() const { return page; }  // from 0
    void ShowPage(int next);           // glides there
    Event<int> pageChanged;            // with the new page

    Vec2 ContentSize(float maxWidth) const override;
    void Surround(Painter& painter, const Rect& area) const override;
    void PaintOver(Painter& painter, const Rect& area) const override;
    bool IsSolid() const override { return true; }
    bool IsReachable(Vec2 point, const Rect& area) const override { return area.Contains(point); }
    bool ListensTo(Gesture gesture) const override;
    void OnDragBegin(const Touch&) override;
    void OnDrag(const Touch& touch) override;
    void OnDragEnd(const Touch&) override;
    void OnWheel(Vec2 turned) override;

private:
    void OnFrame() override;
    void OnDisable() override;
    struct Range;  // where the content is, and where it may be
    Range FindRange() const;
    void MoveBy(Vec2 way);
    void FollowFinger();
    void GlideOn();
    std::vector<Vec2> PagePlaces() const;

    bool sideways = false, upDown = true;  // the directions in which the content can be dragged
    bool pages = false;
    bool bar = true;  // whether a scroll bar is shown if the content is larger than the view
    Ref<SceneObject> content;

    Vec2 speed;    // of the content, in units a second
    Vec2 dragged;  // how far the finger has moved since the last frame, in units
    bool isDragged = false;
    int page = 0;
};

}  // namespace engine
