#pragma once

#include "engine/ui/widget.h"

namespace Orvale {

// Takes the widget on its object from one colour to another, whenever it is switched on.
class TweenColorHelper : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(LoopType, int, Restart, Yoyo, Incremental)

private:
    void OnEnable() override;
    void OnDisable() override { tween.Kill(); }

    engine::Colour from, to;
    engine::Ease ease = engine::Ease::Linear;
    float time = 1;
    bool hasLoop = false;
    int loop = -1;  // for ever
    LoopType loopType = LoopType::Restart;
    engine::Tween tween;
};

}  // namespace Orvale
