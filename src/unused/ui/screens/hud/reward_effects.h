#pragma once

#include "engine/ui/image.h"
#include "ui/parts/my_tween.h"

namespace Orvale {

// The key that a reward has unlocked: it appears when asked.
class RewardKeyUnlockEff : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ActiveAppearTween() { AppearTween->ResetToBeginning(); }

    engine::Ref<MyTweenScale> AppearTween;
};

// The same for a reward's picture.
class RecieveRewardEff : public RewardKeyUnlockEff {
    DESCRIBED(RewardKeyUnlockEff)
public:
    engine::Ref<engine::Image> RewardSprite;
};

}  // namespace Orvale
