#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

// Hands out the cells of a grid of rewards, first those that are switched off. Nothing uses it.
class PopupReceiveRewards : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Item = engine::Ref<engine::SceneObject>;

    Item GetNormalRewardItem() { return FreeItemOf(list_reward_normal_items, reward_item_template); }
    Item GetSkinRewardItem() { return FreeItemOf(list_reward_skin_items, reward_big_template); }
    Item GetEmptyItem() { return FreeItemOf(list_reward_empty_items, nullptr); }

private:
    Item FreeItemOf(std::vector<Item>& items, const Item& pattern);

    Item reward_item_template, reward_big_template, grid_rewards;
    std::vector<Item> list_reward_normal_items, list_reward_skin_items, list_reward_empty_items;
};

}  // namespace Orvale
