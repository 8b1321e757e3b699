#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// Coins are for the slot machine of the Outbreak, an event. Tickets are for the wheel of this event, or for
// the spinner of the normal game.
DESCRIBED_ENUM(RewardType, int, Cash = 1, Gold = 2, Card = 3, Box = 4, Skin = 5, Ticket = 6, Coin = 7)

// One reward of an offer, and how its cell shows it.
struct ItemRewardData {
    std::string imageName;  // without a name, the cell keeps the picture of its template
    int rewardAmount = 0;
    RewardType rewardType = RewardType::Cash;
    std::string imageBG;                              // the picture behind the reward
    float width_ImgReward = 0, height_ImgReward = 0;  // if both are 0, the picture keeps its size
};

}  // namespace Orvale
