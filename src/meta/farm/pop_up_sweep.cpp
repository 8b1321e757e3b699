#include "meta/farm/pop_up_sweep.h"

#include "game/game_hub.h"
#include "liveops/raid_boss/raid_boss_qz2_view.h"
#include "ui/gui_manager.h"
#include "ui/parts/sweep_reward_item.h"
#include "ui/reward_received_manager.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

DESCRIBE(PopUpSweep, txtTittle, sweepRewardItem_1, sweepRewardItem_2, OnClaimRewardClick)

void PopUpSweep::Open(int titleText, int cash, const Prize& box) {
    GUIManager::instance()->ShowView<Popup_SweepView>({titleText, cash, box});
}

void PopUpSweep::PreRender() {
    if (!viewData.empty()) {  // the three values that Open has passed
        txtTittle->SetTextId(std::any_cast<int>(viewData.at(0)));
        rewardCash = std::any_cast<int>(viewData.at(1));
        owedBox = std::any_cast<Prize>(viewData.at(2));
    }
    sweepRewardItem_1->Object().SetActive(rewardCash > 0);
    sweepRewardItem_1->Setup({"Icon_Money0", rewardCash, RewardType::Cash});
    sweepRewardItem_2->Object().SetActive(HasBox());
    if (HasBox())  // with the amount 0, the item shows no number
        sweepRewardItem_2->Setup({OwedPrizes::BoxOf(owedBox).boxImage, /*amount=*/0, RewardType::Box});
}

std::string PopUpSweep::GetBackWarning() const {
    return std::string(HasBox() ? GUIManager::CAN_NOT_BACK : "");
}

// Lets the cash fly into the top bar, and opens the box. With a box, the cash only flies when the box's popup
// has closed.
void PopUpSweep::OnClaimRewardClick() {
    if (!GUIManager::instance()->IsCurrentView<Popup_SweepView>()) return;
    if (rewardCash > 0) {
        constexpr bool kShowsWithoutCall = true;  // else the cash would wait for a call of ShowReward
        RewardReceivedManager::instance()->AddCash(rewardCash, sweepRewardItem_1->Position(),
                                                   kShowsWithoutCall);
        rewardCash = 0;
    }
    const Prize box = owedBox;
    owedBox = {};  // otherwise GetBackWarning would keep the popup open
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
    if (box.kind == Prize::Kind::Nothing) return;
    OwedPrizes::HandOver(box);  // opens the box
    // The sweep of a raid also gives a point of the raid pass. The raid's screen shows the point.
    if (GameHub::instance()->missiontype() == MissionType::RaidBoss_QZ2 && RaidBoss_QZ2_View::Instance)
        RaidBoss_QZ2_View::Instance->WaitingShowEffectEXPIncrease = true;
}

}  // namespace Orvale
