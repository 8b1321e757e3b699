#pragma once

#include "engine/ui/scroll_view.h"

namespace Orvale {

// Turns the pages of the scroll view on its object, and tells of them. The view snaps to its own middle and
// takes flicks by itself.
class SnapToClosestItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SnapToItem(engine::SceneObject& item, bool instant);
    void SnapToItemWithoutDrag(int direction);
    void SnapToItemWithoutDragByIndex(int index);
    void UpdateSnapDuration(float seconds) { _snapDuration = seconds; }
    bool CanDrag() const { return _isSnapOnDrag && Items().ChildCount() != 1; }

    engine::SceneObject* FindClosestItemToSnapTarget() const;
    float GetClosestSnapTargetDistance(const engine::SceneObject& item) const;  // squared

    engine::Event<engine::SceneObject&> OnStartSnapToItem, OnSnapToItem;
    engine::Event<const engine::Touch&> OnItemBeginDrag;

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnPageChanged(int page);
    engine::SceneObject& Items() const { return _scrollRect->Content().Object(); }

    float _snapDuration = 0.25f;
    bool _isSnapOnDrag = true;
    engine::Ref<engine::SceneObject> _ignoreRecursiveSnap;  // code can't turn to this item

    engine::Ref<engine::ScrollView> _scrollRect;
    engine::Tween arrival;
    bool wasDragged = false;
};

}  // namespace Orvale
