#pragma once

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

private:
    void OnFrame() override;
    bool Begin(engine::Box& target, float degrees, bool isUpright, float gap);
    engine::Routine<> Place(float degrees, bool isUpright, float gap);

    engine::Ref<engine::Box> _arrow;  // points up
    engine::Ref<engine::Box> _rectTarget;
    engine::Tween bobbing;
    bool _isShow = false;
};

}  // namespace Orvale
