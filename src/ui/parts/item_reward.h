#pragma once

#include "engine/ui/widgets.h"
#include "ui/parts/item_reward_data.h"

namespace Orvale {

// One reward of an offer. Cash grows with the player's missions, as the bank's does.
class ItemReward : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void Init(const ItemRewardData& data);
    void OnPress();  // names it

    ItemRewardData itemData;
    engine::Ref<engine::Image> img_BG, img_Reward;
    engine::Ref<engine::Label> txt_RewardAmound;

private:
    int shownAmount = 0;
};

}  // namespace Orvale
