#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

DESCRIBED_ENUM(RewardType, int, Cash = 1, Gold = 2, Card = 3, Box = 4, Skin = 5, Ticket = 6, Coin = 7)

// One reward of an offer, as a cell shows it.
struct ItemRewardData {
    std::string imageName;
    int rewardAmount = 0;
    RewardType rewardType = RewardType::Cash;
    std::string imageBG;
    float width_ImgReward = 0, height_ImgReward = 0;  // both 0: as the cell has it
};

}  // namespace Orvale
