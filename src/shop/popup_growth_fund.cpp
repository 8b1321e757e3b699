#include "shop/popup_growth_fund.h"

#include "config/config_manager.h"
#include "config/tables/shop/config_growth_fund.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "shop/bank/shop_bank_view.h"
#include "shop/offer_popups.h"
#include "ui/guide/quick_tutorial.h"

namespace Orvale {

DESCRIBE(PopupGrowthFund, txt_FirstRewardAmount, txt_TotalRewardAmount, txt_GoNow, OnClickClosePopUp,
         OnClickGoNow)

namespace {
constexpr int kShowMeText = 101779;
}

void PopupGrowthFund::PreRender() {
    const ConfigGrowthFund& milestones = *ConfigManager::instance()->configGrowthFunds();
    txt_FirstRewardAmount->SetText(DUtil::FormatNumberWithComma(milestones.records.front()->rewardAmount));
    txt_TotalRewardAmount->SetText(DUtil::FormatNumberWithComma(milestones.GetTotalReward()));
    txt_GoNow->SetText(DUtil::GetString(kShowMeText) + "!");
}

// The popup closes when a tutorial tells the player what to do, because it would cover what he has to see.
void PopupGrowthFund::OnFrame() {
    if (IsActive() && QuickTutorial::IsLeading()) OnClickClosePopUp();
}

void PopupGrowthFund::OnClickClosePopUp() {
    if (!std::exchange(isLeaving, true)) OfferPopups::Close();
}

void PopupGrowthFund::OnClickGoNow() {
    OnClickClosePopUp();
    ShopBankView::Open(ShopBankCategoryType::GROWTH);
}

}  // namespace Orvale
