/*
 * Reuses a switched-off cell from the list it is given, or makes a new one and keeps it there.
 */
#include "unused/ui/popup_receive_rewards.h"

#include <algorithm>

namespace Orvale {

DESCRIBE(PopupReceiveRewards, reward_item_template, reward_big_template, grid_rewards)

PopupReceiveRewards::Item PopupReceiveRewards::FreeItemOf(std::vector<Item>& items, const Item& pattern) {
    const auto unused =
        std::ranges::find_if(items, [](const Item& item) { return item && !item->IsActiveSelf(); });
    // Handed back still switched off, so until the caller switches it on, the next call gives the
    // same one.
    if (unused != items.end()) return *unused;
    const Item item = pattern ? engine::SceneObject::Clone(*pattern) : engine::SceneObject::Create("Empty");
    item->SetParent(grid_rewards.Get(), engine::SceneObject::Keep::Local);
    item->SetActive(true);
    return items.emplace_back(item);
}

}  // namespace Orvale
