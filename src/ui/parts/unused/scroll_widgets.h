#pragma once

#include <functional>
#include <vector>

#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "engine/ui/widgets.h"

namespace Orvale {

namespace ScrollRectExtensions {
// In the next frame, when the layout has settled: until the item is where the target is.
void ScrollItemToTarget(engine::ScrollView& view, engine::Ref<engine::Box> item,
                        engine::Ref<engine::Box> target, float seconds,
                        std::function<void(engine::SceneObject& item)> centerComplete = {});
engine::Vec2 TargetNormalizedPosition(const engine::ScrollView& view, const engine::Box& item,
                                      const engine::Box& target);
inline void ScrollToCenter(engine::ScrollView& view, const engine::Box& target) {
    view.SetScroll(view.ScrollFor(target));
}
}  // namespace ScrollRectExtensions

// Turns the pages of the scroll view on its object, which snaps and takes flicks by itself, and tells of
// them.
class SnapToClosestItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SnapToItem(engine::SceneObject& item, bool instant);
    void SnapToItemWithoutDrag(int direction);
    void SnapToItemWithoutDragByIndex(int index);
    void UpdateSnapDuration(float seconds) { _snapDuration = seconds; }
    bool CanDrag() const { return _isSnapOnDrag && Items().ChildCount() != 1; }

    engine::Event<engine::SceneObject&> OnStartSnapToItem, OnSnapToItem;

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnPageChanged(int page);
    engine::SceneObject& Items() const { return _scrollRect->Content().Object(); }

    float _snapDuration = 0.25f;
    bool _isSnapOnDrag = true;
    engine::Ref<engine::ScrollView> _scrollRect;
    engine::Tween arrival;
};

// Makes a row without ends: near one, the item of the other comes round.
class ScrollRectLoop : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnLateFrame() override;

    int MaxItemLoop = 6;  // the fewest with which it does
};

// A scroll bar that is only seen when it has been asked for.
class ScrollbarAutoHide : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowInSeconds(float seconds);

private:
    void OnCreate() override;
    void OnFrame() override;

    engine::Ref<engine::ScrollView> scrollRect;
    engine::Ref<engine::Slider> slider;
    engine::Ref<engine::Image> handle;
    engine::Colour cacheColor;
    float hideTime = 0;
    engine::Tween tweenFade;
};

}  // namespace Orvale
