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
constexpr float kScrollSeconds = 0.2f;
constexpr float kScaleOfOthers = 0.8f;  // for all prizes but skins, whose wide tiles have scale 1

using Status = PassReward::Status;

// The texts with these ids, which are separated by ";". A line with small letters makes a gap between two
// texts.
std::string LinesOf(const std::string& textIds) {
    std::string lines;
    for (const std::string& id : engine::Split(textIds, ";"))
        lines += (lines.empty() ? "" : "\n<size=14> </size>\n") +
                 DUtil::GetString(engine::ParseInt(id).value_or(0));
    return lines;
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
    tile->SetScale(prize.kind == Prize::Kind::Skin ? 1 : kScaleOfOthers);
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
    if (isPressed == isExplained) return;
    isExplained = isPressed;
    if (isPressed)
        RewardCell::ShowTip(tile->Object(), reward.Gives());
    else
        ToolTip::Instance()->Hide();
}

// After some free rewards of the quest pass, a popup shows the player what he would have got with the pass.
void RewardPassElement::OnButtonClaimReward() {
    const PassReward claimed = reward;  // a copy, because the claim draws the screen anew
    const Prize prize = claimed.Gives();
    if (!claimed.Claim(Position())) return;
    if (const auto track = Object().GetAbove<PassTrack>()) track->OnClaim(prize);
    if (claimed.pass != EventID::BATTLEPASS_DAILY || PassSystem::instance()->DailyPassData().HasPass())
        return;
    const auto* tier = PassSystem::TiersOf(claimed.pass).GetConfigByTier(claimed.tier);
    if (tier && tier->triggerOffer)
        GUIManager::instance()->ShowView<Popup_QuestPassRewardInfoView>({claimed.tier});
}

// A tap on a paid reward of the quest pass shows what the player would get with the pass. A skin only has its
// tooltip.
void RewardPassElement::OnButtonDetail() {
    const bool needsQuestPass = reward.pass == EventID::BATTLEPASS_DAILY &&
                                reward.track == PassReward::kPaid &&
                                !PassSystem::instance()->DailyPassData().HasPass();
    if (needsQuestPass && reward.Gives().kind != Prize::Kind::Skin)
        GUIManager::instance()->ShowView<Popup_QuestPassRewardInfoView>({reward.tier});
}

// ---- A tier

void PassRewardUI::Show(EventID pass, int tier) {
    eventID = pass;
    Level = tier;
    season = PassSystem::instance()->SeasonOf(pass);
    txtLevel->SetText(tier);
    for (int track = 0; track < std::ssize(rewards); ++track)
        rewards[track]->Show(PassReward::At(pass, tier, track + 1));  // tracks count from 1
}

void PassRewardUI::Refresh(float progress) {
    progressBar->SetAmount(progress);
    for (const auto& reward : rewards) reward->Refresh();
    const UserPassData* player = PassSystem::instance()->GetUserPassData(eventID);  // null for the tower pass
    const auto* next = player ? PassSystem::TiersOf(eventID).GetConfigNextTier(eventID) : nullptr;
    // After the last tier of the raid pass, the loop reward is highlighted instead of a tier.
    const bool isTierHighlighted = next || !PassSystem::LoopRewardOf(eventID);
    go_Highlight->SetActive(player && player->passTier == Level && isTierHighlighted);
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
                                     // Despite its name, this function also sells tiers of the quest pass.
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
    const bool staysInPlace = std::exchange(forceNoScroll, false);
    if (staysInPlace || QuickTutorial::IsLeading()) return;
    int target = -1;  // no row yet
    for (int row = 0; row < rewards.Count(); ++row) {
        if (rewards[row].CanClaimOneOfRewards()) {
            target = row;
            break;
        }
        if (rewards[row].Level <= current) target = row;
    }
    if (target < 0) return;
    engine::Canvas::LayoutNow();  // new rows have no place before that
    scrollView->ScrollTo(*rewards[target].Get<engine::Box>(), kScrollSeconds);
}

// Money only flies to its counter. Any other prize is presented in a popup or screen over the track. When
// the popup closes, the pass's screen shows again, and would scroll away from the place where the player was.
void PassTrack::OnClaim(const Prize& prize) { forceNoScroll = !prize.IsMoney(); }

}  // namespace Orvale
