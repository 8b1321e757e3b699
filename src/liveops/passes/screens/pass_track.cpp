#include "liveops/passes/screens/pass_track.h"

#include <algorithm>
#include <utility>

#include "config/tables/liveops/config_raid_pass.h"
#include "engine/text/text.h"
#include "game/helpers/game_text.h"
#include "liveops/passes/pass_system.h"
#include "liveops/passes/screens/popup_quest_pass_reward_info_view.h"
#include "meta/boxes/owed_prizes.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/parts/introductory_scroll.h"
#include "ui/parts/reward_cell.h"
#include "ui/parts/tool_tip.h"

namespace Orvale {

DESCRIBE(RewardPassElement, BtnClaim, tile, GroupDesc, GroupClaimed, GroupLock, TxtDesc, ToolTipTouchArea,
         OnButtonClaimReward, OnButtonDetail)
DESCRIBE(PassRewardUI, rewards, txtLevel, txt_TextTier, txt_TierPrice, groupBuyNextTier, go_Highlight,
         progressBar, OnClickBuyNextTier)
DESCRIBE(PassTrack, rewards, scrollView, scrollTutorial)

namespace {

constexpr int kBuyTierQuestion = 102267;
constexpr float kScrollSeconds = 0.2f, kSmallerThings = 0.8f;  // beside skins, which are wide

using Status = PassReward::Status;

std::string LinesOf(const std::string& textIds) {
    std::string lines;
    for (const std::string& id : engine::Split(textIds, ";"))
        lines += (lines.empty() ? "" : "\n<size=14> </size>\n") +
                 DUtil::GetString(engine::ParseInt(id).value_or(0));
    return lines;
}

// Claims of money stay on the track; all others are shown over it.
bool IsMoney(const Prize& prize) {
    return prize.kind == Prize::Kind::Cash || prize.kind == Prize::Kind::Gold;
}

}  // namespace

// ---- A reward

void RewardPassElement::Show(const PassReward& shown) {
    reward = shown;
    const std::string description = reward.Description();
    const Prize prize = reward.Gives();
    GroupDesc->SetActive(!description.empty());
    TxtDesc->SetText(LinesOf(description));
    tile->Object().SetActive(prize.kind != Prize::Kind::Nothing);
    if (prize.kind != Prize::Kind::Nothing) tile->Show(prize);
    tile->SetScale(prize.kind == Prize::Kind::Skin ? 1 : kSmallerThings);
    Refresh();
}

void RewardPassElement::Refresh() {
    const Status status = reward.GetStatus();
    tile->SetMark(status == Status::Claimed  ? RewardCell::Mark::Claimed
                  : status == Status::Locked ? RewardCell::Mark::Locked
                                             : RewardCell::Mark::None);
    GroupClaimed->SetActive(status == Status::Claimed);
    GroupLock->SetActive(status == Status::Locked);
    BtnClaim->SetActive(status == Status::Available && tile->Object().IsActiveSelf());
}

void RewardPassElement::OnFrame() { Explain(ToolTipTouchArea->IsPressed()); }

void RewardPassElement::Explain(bool isPressed) {
    if (std::exchange(isExplained, isPressed) == isPressed) return;
    isPressed ? RewardCell::ShowTip(tile->Object(), reward.Gives()) : ToolTip::Instance()->Hide();
}

void RewardPassElement::OnButtonClaimReward() {
    const PassReward claimed = reward;
    const Prize prize = claimed.Gives();
    if (!claimed.Claim(Position())) return;
    if (const auto track = Object().GetAbove<PassTrack>()) track->OnClaim(prize);
    if (claimed.pass != EventID::BATTLEPASS_DAILY || PassSystem::instance()->DailyPassData().HasPass())
        return;
    const auto* tier = PassSystem::TiersOf(claimed.pass).GetConfigByTier(claimed.tier);
    if (tier && tier->triggerOffer)
        GUIManager::instance()->ShowView<Popup_QuestPassRewardInfoView>({claimed.tier});
}

// What the quest pass would bring, unless it is a skin, which explains itself.
void RewardPassElement::OnButtonDetail() {
    if (reward.pass == EventID::BATTLEPASS_DAILY && reward.track == PassReward::kPaid &&
        !PassSystem::instance()->DailyPassData().HasPass() && reward.Gives().kind != Prize::Kind::Skin)
        GUIManager::instance()->ShowView<Popup_QuestPassRewardInfoView>({reward.tier});
}

// ---- A tier

void PassRewardUI::Show(EventID pass, int tier) {
    eventID = pass;
    Level = tier;
    season = PassSystem::instance()->SeasonOf(pass);
    txtLevel->SetText(tier);
    for (int track = 0; track < std::ssize(rewards); ++track)
        rewards[track]->Show(PassReward::At(pass, tier, track + 1));
}

void PassRewardUI::Refresh(float progress) {
    progressBar->SetAmount(progress);
    for (const auto& reward : rewards) reward->Refresh();
    const UserPassData* player = PassSystem::instance()->GetUserPassData(eventID);
    const auto* next = player ? PassSystem::TiersOf(eventID).GetConfigNextTier(eventID) : nullptr;
    const bool goesOn = next || !PassSystem::LoopRewardOf(eventID);
    go_Highlight->SetActive(player && player->passTier == Level && goesOn);
    const bool isForSale = next && next->level == Level;
    if (groupBuyNextTier) groupBuyNextTier->SetActive(isForSale);
    if (!isForSale) return;
    txt_TextTier->SetText("+1 {0}", DUtil::GetString(SharedText::kTier));
    txt_TierPrice->SetText(next->tierCost);
}

bool PassRewardUI::CanClaimOneOfRewards() const {
    return std::ranges::any_of(rewards, [](const auto& reward) { return reward->CanClaim(); });
}

void PassRewardUI::OnClickBuyNextTier() {
    DMessageBox::instance()->Ask(DUtil::GetString(SharedText::kAreYouSure),
                                 DUtil::GetString(kBuyTierQuestion),
                                 [pass = eventID, season = season, tier = Level] {
                                     PassSystem::instance()->BuyRaidPassTier(pass, season, tier);
                                 });
}

// ---- The track

void PassTrack::Show(EventID pass, const std::vector<int>& tiers) {
    std::vector<engine::Ref<engine::SceneObject>> items;
    rewards.Show(tiers, [&](PassRewardUI& row, int tier) {
        row.Show(pass, tier);
        items.push_back(row.Object());
    });
    scrollTutorial->SetItems(std::move(items));
}

void PassTrack::Refresh(float progress) {
    for (int row = 0; row < rewards.Count(); ++row)
        rewards[row].Refresh(engine::Clamp01(progress - static_cast<float>(row)));
}

void PassTrack::ScrollToClaimableOrCurrentReward(int current) {
    if (std::exchange(forceNoScroll, false) || QuickTutorial::IsLeading()) return;
    int target = -1;
    for (int row = 0; row < rewards.Count(); ++row) {
        if (rewards[row].CanClaimOneOfRewards()) {
            target = row;
            break;
        }
        if (rewards[row].Level <= current) target = row;
    }
    if (target < 0) return;
    engine::Canvas::LayoutNow();
    scrollView->ScrollTo(*rewards[target].Get<engine::Box>(), kScrollSeconds);
}

void PassTrack::OnClaim(const Prize& prize) { forceNoScroll = !IsMoney(prize); }

}  // namespace Orvale
