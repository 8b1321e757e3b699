#include "ui/parts/sweep_reward_item.h"

#include "game/helpers/numbers.h"
#include "meta/cards/card_system_controller.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(SweepRewardItem, img_Reward, txt_RewardAmount)

void SweepRewardItem::Setup(const ItemRewardData& reward) {
    txt_RewardAmount->SetText(reward.rewardAmount > 0 ? "+" + DUtil::GetStringFormatNum(reward.rewardAmount)
                                                      : "");
    if (reward.rewardType == RewardType::Card || reward.rewardType == RewardType::Box)
        img_Reward->SetPicture(CardSystemController::GetSpriteRGBA(reward.imageName));
    else if (reward.rewardType != RewardType::Skin)
        img_Reward->SetPicture(GUIManager::instance()->GetSpriteRGBA(reward.imageName, true));
}

}  // namespace Orvale
