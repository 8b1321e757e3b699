#pragma once

#include "engine/ui/widgets.h"
#include "ui/parts/item_reward_data.h"

namespace Orvale {

// Shows one reward of an offer. Cash grows with the missions that the player has won, as in the shop.
class ItemReward : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void Init(const ItemRewardData& data);
    void OnPress();  // opens a tooltip that names the reward

    ItemRewardData itemData;
    engine::Ref<engine::Image> img_BG, img_Reward;
    engine::Ref<engine::Label> txt_RewardAmound;

private:
    int shownAmount = 0;  // `rewardAmount`, or the cash after its growth
};

}  // namespace Orvale
