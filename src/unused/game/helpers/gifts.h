#pragma once

#include <string>

#include "terms/gift_reward_type.h"

namespace engine {
class Image;
class TextWidget;
}  // namespace engine

// Gifts of cash and gold, as the older screens show and grant them. They know no other kind.
namespace Orvale::DUtil {

struct RewardInfo {
    std::string Name;
    std::string NumberStr;
    int Number = 0;
    std::string SpriteName;
};
RewardInfo GetRewardInfo(GiftRewardType kind, int typeValue, int amount);

void SetGiftIcon(engine::Image& sprite, engine::TextWidget& name, engine::TextWidget& number,
                 GiftRewardType kind, int typeValue, int amount);
void SetIcon(GiftRewardType kind, engine::Image& image, int subId = 0, std::string_view picName = {});

void ReciveGift(GiftRewardType kind, int typeValue, int amount, bool invisible);

}  // namespace Orvale::DUtil
