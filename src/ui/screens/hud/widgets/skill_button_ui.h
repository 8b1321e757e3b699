#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// The button of the decoy skill: a ring for its cooldown around one for its active time.
class SkillButtonUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetActive(bool isShown) { Object().SetActive(isShown); }
    void SetEffectActive(bool isReady) { effect->SetActive(isReady); }
    void SetOutterRing(float share) { outerRing->SetAmount(share); }
    void SetInnerRing(float share) { innerRing->SetAmount(share); }
    void SetTime(int seconds);
    void Reset();

private:
    engine::Ref<engine::Image> outerRing, innerRing;
    engine::Ref<engine::Label> timeLb;
    engine::Ref<engine::SceneObject> effect;
};

}  // namespace Orvale
