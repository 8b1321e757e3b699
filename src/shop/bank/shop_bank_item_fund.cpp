#include "shop/bank/shop_bank_item_fund.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/shop/config_growth_fund.h"
#include "config/tables/shop/config_shop_bank_item.h"
#include "effects/sound_manager.h"
#include "engine/text/text.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "shop/growth_fund_system.h"
#include "shop/money_button.h"
#include "terms/effect_id.h"
#include "terms/shared_text.h"
#include "ui/gui_manager.h"
#include "ui/reward_received_manager.h"

namespace Orvale {

DESCRIBE(ShopBankItemFundContent, go_Btn_Lock, go_Btn_Claim, go_Btn_Claimed, go_imgBG_Claimed,
         txt_MissionLocked, txt_RewardAmount, img_Reward, redNoti, OnClaimReward)
DESCRIBE(ShopBankItemFund, txt_Desc, go_BtnPurchased, row_ScrollRect, lst_ShopBankItemFundContent)

namespace {
constexpr int kFundPaysText = 8331;
}

// ---- A milestone

void ShopBankItemFundContent::Setup(const ConfigGrowthFundRecord& data) {
    currentData = &data;
    txt_RewardAmount->SetText(DUtil::FormatNumberWithComma(data.rewardAmount));
    img_Reward->SetPicture(GUIManager::instance()->GetSpriteRGBA(data.imageReward));
    img_Reward->Box().SetOffset({img_Reward->Box().Offset().x, data.imgPosY});
    // The text is "Mission" and its number, unless the table has another text for this milestone.
    const auto textOfMilestone = engine::ParseInt(data.desc);
    txt_MissionLocked->SetText(
        textOfMilestone ? DUtil::GetString(*textOfMilestone)
                        : engine::Format("{0} {1}", DUtil::GetString(SharedText::kMission), data.mission));
    CheckItemStatus();
}

void ShopBankItemFundContent::CheckItemStatus() {
    const GrowthFundSystem& fund = *GrowthFundSystem::instance();
    const bool isBought = GrowthFundSystem::purchased_growthfund.Get();
    const bool isClaimed = isBought && fund.HasClaimThisId(currentData->id);
    const bool isDue = isBought && !isClaimed && fund.HasReachedThisMission(currentData->mission);
    go_Btn_Lock->SetActive(!isClaimed && !isDue);
    go_Btn_Claim->SetActive(isDue);
    go_Btn_Claimed->SetActive(isClaimed);
    go_imgBG_Claimed->SetActive(isClaimed);
    if (isDue) redNoti->SetNotiContext<DefaultNotifier>();  // shows a dot on the button all the time
}

void ShopBankItemFundContent::OnClaimReward() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Claim_Quest);
    if (!GrowthFundSystem::instance()->OnClaimReward(currentData->id)) return;
    CheckItemStatus();
    // In spite of its name, `pending` lets the gold fly as soon as possible.
    RewardReceivedManager::instance()->AddGold(currentData->rewardAmount, Position(), /*pending=*/true);
}

// ---- The fund

void ShopBankItemFund::Init(const ShopBankItemData& data) {
    ShopBankItem::Init(data);
    const ConfigGrowthFund& milestones = *ConfigManager::instance()->configGrowthFunds();
    txt_Title->SetTextId(engine::ParseInt(Record().title).value());
    txt_Desc->SetTextId(kFundPaysText, DUtil::FormatNumberWithComma(milestones.GetTotalReward()));
    lst_ShopBankItemFundContent.Show(milestones.records,
                                     [](auto& cell, const auto* milestone) { cell.Setup(*milestone); });
    const bool isBought = GrowthFundSystem::purchased_growthfund.Get();
    btnBuy_Secondary->Get<MoneyButton>()->Offer(item_SKU, Record().price);
    btnBuy_Secondary->SetActive(!isBought);
    go_BtnPurchased->SetActive(isBought);
    ShowNextUnclaimed();
}

// Moves the row to the first milestone whose gold the player hasn't claimed, or to the end if he has claimed
// all.
void ShopBankItemFund::ShowNextUnclaimed() {
    constexpr float kScrollSeconds = 0.25f;
    const auto& milestones = ConfigManager::instance()->configGrowthFunds()->records;
    const auto unclaimed = std::ranges::find_if_not(milestones, [](const auto* milestone) {
        return GrowthFundSystem::instance()->HasClaimThisId(milestone->id);
    });
    const int next =
        std::min(static_cast<int>(unclaimed - milestones.begin()), lst_ShopBankItemFundContent.Count() - 1);
    if (scrolledTo == next) return;
    scrolledTo = next;
    row_ScrollRect->ScrollTo(*lst_ShopBankItemFundContent[next].Get<engine::Box>(), kScrollSeconds)
        .Unscaled();
}

}  // namespace Orvale
