#pragma once

#include "engine/core/per_run.h"
#include "engine/ui/box.h"

namespace Orvale {

// The one arrow that bobs beside a widget until the next touch. GUIManager::hintArrow gives it.
class HintArrow : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class Side { Left, Up, Right, Down };

    // False while it shows already.
    bool ShowHint(engine::Box& target, Side side, int offset);
    bool ShowHint2(engine::Box& target, float degrees);  // 0 points up
    void Hide();
    void TweenEffect(engine::Vec3 from, engine::Vec3 to);  // bobs between these local places

    static inline engine::PerRun<bool> waits;  // no touch hides it: somebody shows something over it

private:
    void OnFrame() override;
    bool Begin(engine::Box& target, float degrees, bool isUpright, float gap);
    engine::Routine<> Place(float degrees, bool isUpright, float gap);

    engine::Ref<engine::Box> _arrow;  // points up
    engine::Ref<engine::Box> _rectTarget;
    float bobSeconds = 0.4f;  // each way
    engine::Tween _arrowTweener;
    bool _isShow = false;
};

}  // namespace Orvale
