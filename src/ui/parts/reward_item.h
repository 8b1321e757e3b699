#pragma once

#include <string>

#include "engine/ui/canvas_group.h"
#include "engine/ui/widgets.h"

namespace Orvale {

struct BoxItemData;

// One reward of a battle: a picture and an amount. Each Show switches it on, and it unfolds.
class RewardItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // With a boost, which is part of the cash, it shows the rest first and the whole after the delay.
    void ShowRewardCash(int cash, int boost, float delayAnim);
    void ShowRewardGold(int gold);
    void ShowRewardGachaBox(const BoxItemData& box, bool isOpened);
    void ShowRewardToken(int tokens, bool isHiddenObjectDestroyed);
    static std::string TokenText(int tokens, bool isHiddenObjectDestroyed);  // with the boosts
    void SkipAnim(float timeScale);

private:
    void OnEnable() override;
    void Show(const engine::Ref<engine::Picture>& picture, const std::string& amount);
    void TypeAmount(int amount);
    void PlayBoostEffect();

    engine::Ref<engine::Image> imgReward;
    engine::Ref<engine::Label> txtAmount;
    engine::Ref<engine::CanvasGroup> boostEffect, canvasGroup;  // a template can do without them
    engine::Tween rewardItemSeq, typing, boostDelay;
};

}  // namespace Orvale
