#pragma once

#include "engine/ui/widgets.h"
#include "ui/parts/item_reward_data.h"

namespace Orvale {

// Shows one reward of a sweep. With a sweep, the player gets the reward of a battle without a fight.
class SweepRewardItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Setup(const ItemRewardData& reward);

private:
    engine::Ref<engine::Image> img_Reward;
    engine::Ref<engine::Label> txt_RewardAmount;
};

}  // namespace Orvale
