#include "meta/mail/mail_box_item_reward.h"

#include "game/helpers/numbers.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(MailBoxItemReward, goWaiting, goDownloadFailed, desc, rewardNum, rewardIcon, btnItem, UpdateReward)

void MailBoxItemReward::SetReward(MailReward shown) {
    btnItem->SetInteractable(false);  // a tap on a reward does nothing
    reward = std::move(shown);
    UpdateReward();
}

void MailBoxItemReward::UpdateReward() {
    goWaiting->SetActive(false);
    goDownloadFailed->SetActive(false);
    if (desc) desc->SetText("");
    // A single thing needs no number.
    rewardNum->SetText(reward.amount > 1 ? std::to_string(reward.amount) : "");
    const GUIManager& screens = *GUIManager::instance();
    if (reward.IsCash()) {
        rewardNum->SetText(DUtil::GetStringFormatNum(reward.amount));
        rewardIcon->SetPicture(screens.GetSpriteRGBA("Icon_Money2"));
    } else if (reward.IsGold()) {
        rewardIcon->SetPicture(screens.GetSpriteRGBA("Icon_Gold0"));
    } else if (reward.IsProduct()) {
        rewardIcon->SetPicture(screens.GetSpriteRGBA("bag_cash_gold"));
    }
}

}  // namespace Orvale
