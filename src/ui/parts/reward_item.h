#pragma once

#include <string>

#include "engine/ui/canvas_group.h"
#include "engine/ui/widgets.h"

namespace Orvale {

struct BoxItemData;

// Shows one reward of a battle as a picture and an amount. Each function ShowReward… makes the cell visible,
// which unfolds it.
class RewardItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // `boost` is the part of `cash` that comes from boosters. It is added on the screen after `delayAnim`
    // real seconds.
    void ShowRewardCash(int cash, int boost, float delayAnim);
    void ShowRewardGold(int gold);
    void ShowRewardGachaBox(const BoxItemData& box, bool isOpened);
    // Tokens come from an event, the Outbreak. If the player has destroyed the hidden object of a battle, he
    // gets more of them.
    void ShowRewardToken(int tokens, bool isHiddenObjectDestroyed);
    static std::string TokenText(int tokens, bool isHiddenObjectDestroyed);  // the amount, with all bonuses
    void SkipAnim(float timeScale);  // plays the rest of the unfolding so many times as fast

private:
    void OnEnable() override;
    void Show(const engine::Ref<engine::Picture>& picture, const std::string& amount);
    void TypeAmount(int amount);
    void PlayBoostEffect();

    engine::Ref<engine::Image> imgReward;
    engine::Ref<engine::Label> txtAmount;
    // `canvasGroup` is what unfolds. Some templates have neither of these two.
    engine::Ref<engine::CanvasGroup> boostEffect, canvasGroup;
    engine::Tween rewardItemSeq, typing, boostDelay;
};

}  // namespace Orvale
