#pragma once

#include "engine/ui/text_widget.h"
#include "ui/parts/my_tween.h"

namespace Orvale {

// A "+" amount that floats away, and is gone when its move ends or the game pauses.
class ShotPopupBonus : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetAmount(int amount, int depth);  // the deeper lies in front
    void OnFinishMove() { Object().Destroy(); }

private:
    void OnEnable() override;
    void OnDisable() override;

    engine::Ref<engine::Label> AmountTxt;
    engine::Ref<MyTweenAnchoredPosition> tween;
};

}  // namespace Orvale
