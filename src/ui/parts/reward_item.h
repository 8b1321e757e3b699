#pragma once

#include <cstdint>
#include <string>

#include "engine/ui/widgets.h"

namespace Orvale {

struct BoxItemData;

// One reward of a battle: a picture and an amount. Each Show switches it on.
class RewardItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowRewardCash(int cash, int boost, float delay);  // counts up to what is not boost, and then on
    void ShowRewardGold(int gold);
    void ShowRewardGachaBox(const BoxItemData& box, bool isOpened);
    void ShowRewardToken(int tokens, bool isHiddenObjectDestroyed);
    static std::string TokenText(int tokens, bool isHiddenObjectDestroyed);  // with the boosts
    void SkipAnim(float timeScale);

private:
    void Show(const engine::Ref<engine::Picture>& picture, int amount);

    engine::Ref<engine::Image> imgIcon;
    engine::Ref<engine::Label> txtAmount;
    engine::Tween count;
};

}  // namespace Orvale
