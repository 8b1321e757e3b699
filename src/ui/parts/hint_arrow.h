#pragma once

#include "engine/core/per_run.h"
#include "engine/ui/box.h"

namespace Orvale {

// An arrow that points at a widget and moves to and fro until the next touch. There is only one, and
// GUIManager::hintArrow returns it.
class HintArrow : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class Side { Left, Up, Right, Down };  // the side of the widget on which the arrow is

    // Both return false, and do nothing, if the arrow is visible already. `offset` is an extra gap between
    // the arrow and the widget. The second function takes any angle; 0 points up.
    bool ShowHint(engine::Box& target, Side side, int offset);
    bool ShowHint2(engine::Box& target, float degrees);
    void Hide();
    void TweenEffect(engine::Vec3 from, engine::Vec3 to);  // moves the arrow to and fro, in local space

    // While this is set, no touch hides the arrow. Only screens in src/unused set it.
    static inline engine::PerRun<bool> waits;

private:
    void OnFrame() override;
    // `isUpright`: whether the arrow is above or below the target, and not beside it.
    bool Begin(engine::Box& target, float degrees, bool isUpright, float gap);
    engine::Routine<> Place(float degrees, bool isUpright, float gap);

    engine::Ref<engine::Box> _arrow;       // the arrow's picture points up
    engine::Ref<engine::Box> _rectTarget;  // the widget
    float bobSeconds = 0.4f;               // for each move to or fro
    engine::Tween _arrowTweener;
    bool _isShow = false;
};

}  // namespace Orvale
