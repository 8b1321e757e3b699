#include "liveops/passes/screens/pass_last_reward.h"

#include "config/tables/liveops/config_quest_pass.h"
#include "config/tables/liveops/config_raid_pass.h"
#include "liveops/passes/pass_system.h"
#include "liveops/passes/screens/pass_track.h"
#include "meta/boxes/owed_prizes.h"
#include "terms/shared_text.h"
#include "ui/parts/reward_cell.h"

namespace Orvale {

DESCRIBE(PassLastReward, reward, progress, txt_CurrentEXP, txt_LimitReward, txt_Description, go_HighLight)

namespace {
constexpr int kLoopText = 102268, kClaimedOfText = 28822;
}  // namespace

void PassLastReward::Setup(const ConfigPassLoopRewardRecord& loop, EventID pass) {
    configLastReward = &loop;
    eventID = pass;
    // The loop reward has only one track, so kFree has no effect here.
    const PassReward shown = PassReward::At(pass, PassReward::kLoop, PassReward::kFree);
    reward->Show(shown);
    txt_Description->SetTextId(kLoopText, PassSystem::TiersOf(pass).GetConfigHighestTier()->level,
                               RewardCell::NameOf(shown.Gives()), loop.rewardLimit, loop.exp);
    UpdateInfo();
}

void PassLastReward::UpdateInfo() {
    if (!configLastReward) return;
    const UserPassData& player = *PassSystem::instance()->GetUserPassData(eventID);
    const bool isReached = player.passTier >= PassSystem::TiersOf(eventID).GetConfigHighestTier()->level;
    const bool isClaimedToLimit = PassSystem::instance()->NeededEXP(eventID) == 0;
    const int exp = isReached ? player.currentEXP : 0;
    reward->Refresh();
    if (isClaimedToLimit) {
        txt_CurrentEXP->SetTextId(SharedText::kFull);
        progress->SetAmount(1);
    } else {
        txt_CurrentEXP->SetText("{0}/{1}", exp, configLastReward->exp);
        progress->SetAmount(static_cast<float>(exp) / static_cast<float>(configLastReward->exp));
    }
    txt_LimitReward->SetTextId(kClaimedOfText, player.lastRewardClaimedCount, configLastReward->rewardLimit);
    go_HighLight->SetActive(isReached);
}

}  // namespace Orvale
