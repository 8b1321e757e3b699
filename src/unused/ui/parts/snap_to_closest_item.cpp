/*
 * Passes requests for an item on to the view as page numbers, and turns the view's page changes
 * into events. A page number is the item's place among the content's children. OnPageChanged
 * raises the start event at once and the arrival event after _snapDuration, which is timed by a
 * tween of its own and not by the view's movement.
 */
#include "unused/ui/parts/snap_to_closest_item.h"

namespace Orvale {

using engine::Box, engine::Ref, engine::SceneObject;

DESCRIBE(SnapToClosestItem, _snapDuration, _isSnapOnDrag, _ignoreRecursiveSnap, SnapToItemWithoutDrag,
         SnapToItemWithoutDragByIndex)

void SnapToClosestItem::OnCreate() {
    _scrollRect = Get<engine::ScrollView>();
    _scrollRect->pageChanged.Add(this, &SnapToClosestItem::OnPageChanged);
}

void SnapToClosestItem::OnFrame() {
    if (!_isSnapOnDrag) return;
    _scrollRect->SetInteractable(CanDrag());
    // The touches must not be empty, because the first of them is handed on when a drag begins.
    const bool isDragged = _scrollRect->IsDragged() && !engine::Input::Touches().empty();
    if (isDragged && !wasDragged) OnItemBeginDrag.Raise(engine::Input::Touches().front());
    wasDragged = isDragged;
}

void SnapToClosestItem::OnPageChanged(int page) {
    const Ref<SceneObject> item = Items().Child(page);
    OnStartSnapToItem.Raise(*item);
    // A new page drops the arrival still pending, so of several quick turns only the last one
    // raises OnSnapToItem.
    arrival.Kill();
    arrival = engine::Tween::Wait(*this, _snapDuration).OnEnd([this, item] {
        if (item) OnSnapToItem.Raise(*item);
    });
}

void SnapToClosestItem::SnapToItem(SceneObject& item, bool instant) {
    if (&item == _ignoreRecursiveSnap.Get()) return;
    const int page = item.PlaceAmongSiblings();
    // For the page already shown the handler is called directly, so that its events come as well.
    page == _scrollRect->Page() ? OnPageChanged(page) : _scrollRect->ShowPage(page);
    if (!instant) return;
    _scrollRect->SetScroll(_scrollRect->ScrollFor(*item.Get<Box>()));
    // Ends the wait that OnPageChanged began, so the arrival isn't held back for _snapDuration.
    arrival.Complete();
}

// Beyond the last comes the one before it, and before the first the last.
void SnapToClosestItem::SnapToItemWithoutDrag(int direction) {
    const int page = _scrollRect->Page(), last = Items().ChildCount() - 1;
    // With five items, 1 on page 4 gives 3 and -1 on page 0 gives 4. With a single item, 1 gives
    // -1, which the range check below drops.
    SnapToItemWithoutDragByIndex(direction >= 1 ? (page < last ? page + 1 : page - 1)
                                 : page > 0     ? page - 1
                                                : last);
}

void SnapToClosestItem::SnapToItemWithoutDragByIndex(int index) {
    if (index >= 0 && index < Items().ChildCount()) SnapToItem(Items().Child(index), false);
}

float SnapToClosestItem::GetClosestSnapTargetDistance(const SceneObject& item) const {
    const engine::Vec2 way =
        item.Get<Box>()->AreaOnScreen().Centre() - _scrollRect->Box().AreaOnScreen().Centre();
    return Dot(way, way);
}

// Null when there are no items; of two equally near, the earlier one wins.
SceneObject* SnapToClosestItem::FindClosestItemToSnapTarget() const {
    SceneObject* closest = nullptr;
    for (SceneObject* item : Items().Children())
        if (!closest || GetClosestSnapTargetDistance(*item) < GetClosestSnapTargetDistance(*closest))
            closest = item;
    return closest;
}

}  // namespace Orvale
