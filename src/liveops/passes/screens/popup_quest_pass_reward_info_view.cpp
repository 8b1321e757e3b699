#include "liveops/passes/screens/popup_quest_pass_reward_info_view.h"

#include <any>
#include <limits>

#include "config/tables/liveops/config_raid_pass.h"
#include "liveops/passes/pass_system.h"
#include "liveops/passes/reward_box.h"
#include "liveops/passes/screens/purchase_pass_view.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE_WRAPPER(Popup_QuestPassRewardInfoView, txtTittle, curRewards, totalRewards, OnButtonHidePopup,
                 OnClickGetPremiumPass)

namespace {

constexpr int kUpToTierText = 5664;
constexpr int kAllTiers = std::numeric_limits<int>::max();

void ShowPaidRewards(engine::ListOf<RewardBox>& boxes, int lastTier) {
    boxes.Show(PassSystem::TiersOf(EventID::BATTLEPASS_DAILY).GetTotalConfigsUpToTier(lastTier),
               [](RewardBox& box, const ConfigRaidPassRecord* tier) { box.SetReward(*tier); });
}

}  // namespace

void Popup_QuestPassRewardInfoView::StartView() {
    BaseView::StartView();
    const int tier = std::any_cast<int>(viewData.at(0));  // the caller of ShowView has passed it
    txtTittle->SetTextId(kUpToTierText, tier);
    ShowPaidRewards(curRewards, tier);
    ShowPaidRewards(totalRewards, kAllTiers);
}

void Popup_QuestPassRewardInfoView::OnButtonHidePopup() {
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

void Popup_QuestPassRewardInfoView::OnClickGetPremiumPass() {
    OnButtonHidePopup();
    PurchasePassview::Open(EventID::BATTLEPASS_DAILY);
}

}  // namespace Orvale
