#pragma once

#include <string>

#include "terms/gift_reward_type.h"

namespace Orvale {

// One reward as dialogs show it, or gold that the player is asked to spend.
struct GiftRewardData {
    GiftRewardData(GiftRewardType type, int number, int value, std::string strValue)
        : RewardType(type), number(number), value(value), strValue(std::move(strValue)) {}

    void Debug() const;  // writes the reward to the log, as an error

    GiftRewardType RewardType;
    std::string SpriteName;  // not used
    int number;              // the amount; 1 for a gun or a skin
    int value;               // a skin's number (below 1: the gun itself), the rarity of cards, or a box's id
    std::string strValue;    // a gun's name, or a product's id in the platform's store (Sku)
};

}  // namespace Orvale
