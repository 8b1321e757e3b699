#include "meta/mail/mail_box_item_reward.h"

#include "game/helpers/numbers.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(MailBoxItemReward, goWaiting, goDownloadFailed, desc, rewardNum, rewardIcon, btnItem, UpdateReward)

void MailBoxItemReward::SetReward(std::string rewardId, std::int64_t n) {
    btnItem->SetInteractable(false);
    id = std::move(rewardId);
    num = n;
    UpdateReward();
}

void MailBoxItemReward::UpdateReward() {
    goWaiting->SetActive(false);
    goDownloadFailed->SetActive(false);
    if (desc) desc->SetText("");
    rewardNum->SetText(num > 1 ? std::to_string(num) : "");
    const GUIManager& screens = *GUIManager::instance();
    if (id == "0" || id == "cash") {
        rewardNum->SetText(DUtil::GetStringFormatNum(num));
        rewardIcon->SetPicture(screens.GetSpriteRGBA("Icon_Money2"));
    } else if (id == "1" || id == "gold") {
        rewardIcon->SetPicture(screens.GetSpriteRGBA("Icon_Gold0"));
    } else if (id.find("com.") != std::string::npos) {
        rewardIcon->SetPicture(screens.GetSpriteRGBA("bag_cash_gold"));
    }
}

}  // namespace Orvale
