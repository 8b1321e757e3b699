#include "ui/parts/unused/scroll_widgets.h"

#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/ui/canvas.h"

namespace Orvale {

using engine::Box, engine::Ref, engine::SceneObject, engine::ScrollView, engine::Vec2;

DESCRIBE(SnapToClosestItem, _snapDuration, _isSnapOnDrag, SnapToItemWithoutDrag, SnapToItemWithoutDragByIndex)
DESCRIBE(ScrollRectLoop, MaxItemLoop)
DESCRIBE(ScrollbarAutoHide, scrollRect, slider, handle, ShowInSeconds)

namespace {

constexpr float kBarFadeSeconds = 0.25f;

// How much of the content is out of sight, in pixels.
Vec2 HiddenLengths(const ScrollView& view) {
    const engine::Rect content = view.Content().AreaOnScreen(), window = view.Box().AreaOnScreen();
    return {content.width - window.width, content.height - window.height};
}

}  // namespace

Vec2 ScrollRectExtensions::TargetNormalizedPosition(const ScrollView& view, const Box& item,
                                                    const Box& target) {
    const Vec2 hidden = HiddenLengths(view),
               way = item.AreaOnScreen().Centre() - target.AreaOnScreen().Centre(), now = view.Scroll();
    const auto along = [](float from, float distance, float length) {
        return length > 0 ? engine::Clamp01(from + distance / length) : 0;
    };
    return {along(now.x, way.x, hidden.x), along(now.y, way.y, hidden.y)};
}

void ScrollRectExtensions::ScrollItemToTarget(ScrollView& view, Ref<Box> item, Ref<Box> target, float seconds,
                                              std::function<void(SceneObject&)> centerComplete) {
    if (!view.IsActive()) return;
    const auto start = [=, &view] {
        if (!item || !target) return;
        view.ScrollTo(TargetNormalizedPosition(view, *item, *target), seconds).OnEnd([=] {
            if (item && centerComplete) centerComplete(item->Object());
        });
    };
    engine::Timer::AfterReal(0, start, &view);
}

// ---- Pages

void SnapToClosestItem::OnCreate() {
    _scrollRect = Get<ScrollView>();
    _scrollRect->pageChanged.Add(this, &SnapToClosestItem::OnPageChanged);
}

void SnapToClosestItem::OnFrame() {
    if (_isSnapOnDrag) _scrollRect->SetInteractable(CanDrag());
}

void SnapToClosestItem::OnPageChanged(int page) {
    const Ref<SceneObject> item = Items().Child(page);
    OnStartSnapToItem.Raise(*item);
    arrival.Kill();
    arrival = engine::Tween::Wait(*this, _snapDuration).OnEnd([this, item] {
        if (item) OnSnapToItem.Raise(*item);
    });
}

void SnapToClosestItem::SnapToItem(SceneObject& item, bool instant) {
    const int page = item.PlaceAmongSiblings();
    page == _scrollRect->Page() ? OnPageChanged(page) : _scrollRect->ShowPage(page);
    if (!instant) return;
    engine::Tween::CompleteAllOf(*_scrollRect);
    ScrollRectExtensions::ScrollToCenter(*_scrollRect, *item.Get<Box>());
    arrival.Complete();
}

// Beyond the last comes the one before it, and before the first the last.
void SnapToClosestItem::SnapToItemWithoutDrag(int direction) {
    const int page = _scrollRect->Page(), last = Items().ChildCount() - 1;
    SnapToItemWithoutDragByIndex(direction >= 1 ? (page < last ? page + 1 : page - 1)
                                 : page > 0     ? page - 1
                                                : last);
}

void SnapToClosestItem::SnapToItemWithoutDragByIndex(int index) {
    if (index >= 0 && index < Items().ChildCount())
        SnapToItem(*Ref<SceneObject>(Items().Child(index)), false);
}

// ---- The row without ends

void ScrollRectLoop::OnLateFrame() {
    ScrollView& view = *Get<ScrollView>();
    SceneObject& items = view.Content().Object();
    const int count = items.ChildCount();
    const Vec2 now = view.Scroll();
    if (count < MaxItemLoop || HiddenLengths(view).x <= 0 || (now.x >= 0.1f && now.x <= 0.9f)) return;
    const float step =
        view.Content().AreaOnScreen().width / static_cast<float>(count) / HiddenLengths(view).x;
    if (step > 0.8f) return;  // it would land at the other end
    const bool isAtStart = now.x < 0.1f;
    Ref<SceneObject>(items.Child(isAtStart ? count - 1 : 0))
        ->SetPlaceAmongSiblings(isAtStart ? 0 : count - 1);
    engine::Canvas::LayoutNow();
    view.SetScroll({now.x + (isAtStart ? step : -step), now.y});
}

// ---- The bar

void ScrollbarAutoHide::OnCreate() {
    cacheColor = handle->Colour();
    handle->SetAlpha(0);
}

void ScrollbarAutoHide::OnFrame() {
    slider->SetValueSilently(HiddenLengths(*scrollRect).x > 0 ? scrollRect->Scroll().x
                                                              : scrollRect->Scroll().y);
    if (engine::Time::Now() > hideTime && handle->Colour().a > 0 && !tweenFade.IsRunning())
        tweenFade = handle->FadeTo(0, kBarFadeSeconds).Unscaled();
}

void ScrollbarAutoHide::ShowInSeconds(float seconds) {
    if (handle->Colour().a == 0 && !tweenFade.IsRunning())
        tweenFade = handle->FadeTo(cacheColor.a, kBarFadeSeconds).Unscaled();
    hideTime = engine::Time::Now() + seconds;
}

}  // namespace Orvale
