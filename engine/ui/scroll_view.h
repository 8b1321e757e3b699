#pragma once

#include "engine/core/event.h"
#include "engine/ui/widget.h"

namespace engine {

// A window onto a larger content, the first object below it unless data names another. The finger drags it, a
// push lets it glide on; at its ends it gives a little and comes back. A view as large as its content is
// never higher than the screen. One that is not interactable can't be dragged; its content still takes taps.
class ScrollView final : public Widget {
    DESCRIBED(Widget)
public:
    engine::Box& Content() const;

    // Where it stands: 0 is the left or lower end, 1 the right or upper one.
    Vec2 Scroll() const;
    void SetScroll(Vec2 scroll);
    Tween ScrollTo(Vec2 scroll, float seconds);
    Tween ScrollTo(const engine::Box& target, float seconds);  // to have it in the middle, as far as it goes
    Vec2 ScrollFor(const engine::Box& target) const;           // where it would then stand
    void Stop() { speed = {}; }
    Event<Vec2> moved;
    bool GoesSideways() const;
    bool GoesUpDown() const;
    bool IsDragged() const;

    // With `pages` it comes to rest with one of the content's children in its middle.
    int Page() const { return page; }
    void ShowPage(int next);  // glides there
    Event<int> pageChanged;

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
    struct Range;
    Range FindRange() const;
    void MoveBy(Vec2 way);
    void FollowFinger();
    void GlideOn();
    std::vector<Vec2> PagePlaces() const;

    bool sideways = false, upDown = true;
    bool pages = false;
    bool bar = true;  // shown while there is more than fits
    Ref<SceneObject> content;

    Vec2 speed, dragged;  // units in a second, and in this frame
    bool isDragged = false;
    int page = 0;
};

}  // namespace engine
