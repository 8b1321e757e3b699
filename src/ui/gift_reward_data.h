#pragma once

#include <string>

#include "terms/gift_reward_type.h"

namespace Orvale {

// One reward, as dialogs show it.
struct GiftRewardData {
    GiftRewardData(GiftRewardType type, int number, int value, std::string strValue)
        : RewardType(type), number(number), value(value), strValue(std::move(strValue)) {}

    void Debug() const;

    GiftRewardType RewardType;
    std::string SpriteName;
    int number;
    int value;             // a skin (below 1 the gun itself), a card's rarity or a box
    std::string strValue;  // a gun's name or a product
};

}  // namespace Orvale
