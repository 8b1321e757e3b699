#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// What the two notices of the endless mode share.
class FadingNotice : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void AlphaPopup(float from, float to);
    void HideWaveBonus() { AlphaPopup(1, 0); }
    engine::Routine<> Hide(float wait);

private:
    engine::Ref<engine::CanvasGroup> tweenalpha;
    engine::Tween fade;
};

}  // namespace Orvale
