#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// The highlight of a reward's place.
class SpinRewardFxItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ActiveHighlightEff(bool isActive);
    void FakeSelectEff(bool isActive) { HighlightPos->SetActive(isActive); }
    void DisableEff() { EffSprite->SetAlpha(0); }  // until somebody gives it a colour again

    engine::Ref<engine::SceneObject> HighlightPos;
    engine::Ref<engine::Image> EffSprite;
    float DurationEff = 1.5f;
};

}  // namespace Orvale
