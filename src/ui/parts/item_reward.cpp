#include "ui/parts/item_reward.h"

#include "config/config_manager.h"
#include "config/tables/shop/config_shop_bank_cash_progression.h"
#include "engine/math/numbers.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "game/helpers/float_extensions.h"
#include "game/helpers/numbers.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/boxes/owed_prizes.h"
#include "ui/gui_manager.h"
#include "ui/parts/reward_cell.h"

namespace Orvale {

DESCRIBE(ItemReward, img_BG, img_Reward, txt_RewardAmound, OnPress)

void ItemReward::Init(const ItemRewardData& data) {
    itemData = data;
    double amount = data.rewardAmount;
    if (data.rewardType == RewardType::Cash) {
        const int mission = GameHub::instance()->userData->BattleCompletedVal().Max();
        const auto* growth = ConfigManager::instance()->ConfigShopBankCashProgression()->GetConfigById(
            mission, /*forceCheck=*/false);
        amount = FloatExtensions::RoundToK(static_cast<float>(amount) * (growth ? growth->Multiplier : 1));
    }
    shownAmount = engine::ToInt(amount);
    txt_RewardAmound->SetText(DUtil::FormatNumberWithComma(amount));

    const GUIManager& screens = *GUIManager::instance();
    // The coin's picture belongs to the Outbreak. Outside of this event, GetSpriteRGBA wouldn't find it.
    if (!engine::Trim(data.imageName).empty())
        img_Reward->SetPicture(data.imageName == "EST_Coin"
                                   ? screens.GetSpriteRGBAForceSpecialSpace(data.imageName)
                                   : screens.GetSpriteRGBA(data.imageName));
    if (!engine::Trim(data.imageBG).empty()) img_BG->SetPicture(screens.GetSpriteRGBA(data.imageBG));
    if (data.width_ImgReward != 0 || data.height_ImgReward != 0)
        img_Reward->Box().SetSize({data.width_ImgReward, data.height_ImgReward});
}

// Shows what the reward is. RewardType has only one kind of ticket. During the Outbreak it is for the wheel
// of this event, else for the spinner.
void ItemReward::OnPress() {
    using Kind = Prize::Kind;
    const bool isInEvent = EventShortTimeController::IsInSpecialSpace();
    const Kind kind = itemData.rewardType == RewardType::Cash     ? Kind::Cash
                      : itemData.rewardType == RewardType::Gold   ? Kind::Gold
                      : itemData.rewardType == RewardType::Coin   ? Kind::Coin
                      : itemData.rewardType != RewardType::Ticket ? Kind::Nothing
                      : isInEvent                                 ? Kind::WheelTicket
                                                                  : Kind::LuckySpinnerTicket;
    RewardCell::ShowTip(Object(), {.kind = kind, .amount = shownAmount});
}

}  // namespace Orvale
