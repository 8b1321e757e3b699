#include "ui/parts/sweep_reward_item.h"

#include "game/helpers/numbers.h"
#include "meta/cards/card_system_controller.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(SweepRewardItem, img_Reward, txt_RewardAmount)

// For a skin, the picture of the template stays.
void SweepRewardItem::Setup(const ItemRewardData& reward) {
    const bool hasAmount = reward.rewardAmount > 0;
    txt_RewardAmount->SetText(hasAmount ? "+" + DUtil::GetStringFormatNum(reward.rewardAmount) : "");
    if (reward.rewardType == RewardType::Card || reward.rewardType == RewardType::Box)
        img_Reward->SetPicture(CardSystemController::GetSpriteRGBA(reward.imageName));
    else if (reward.rewardType != RewardType::Skin)
        img_Reward->SetPicture(GUIManager::instance()->GetSpriteRGBA(reward.imageName));
}

}  // namespace Orvale
