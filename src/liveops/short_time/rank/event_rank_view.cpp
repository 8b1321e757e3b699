#include "liveops/short_time/rank/event_rank_view.h"

#include "config/config_manager.h"
#include "config/tables/liveops/config_event_short_time_rewards.h"
#include "effects/sound_manager.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "liveops/short_time/event_short_time_prize.h"
#include "liveops/short_time/event_short_time_reward_item.h"
#include "liveops/short_time/map/event_short_time_milestone_mini.h"
#include "liveops/short_time/rank/event_score.h"
#include "liveops/short_time/rank/leaderboard_panel.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "services/analytics/tracking_records.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"

namespace Orvale {

using engine::NextFrame, engine::Routine;
using Outbreak = EventShortTimeController;  // players know the event by this name

DESCRIBE(EventRankView, InEvent, BtnClaim, scrollRect, milestoneRewardGroup, btnTabMilestoneRewards,
         btnTabLeaderBoard, leaderboardGroup, txtCaption, summary, listEventShortTimeRewardItem,
         OnClaimRewardsClick, OnTabMileStoneRewardsClick, OnTabLeaderboardClick)

namespace {

constexpr int kLeaderboardCaption = 102413;

const ConfigEventShortTimeMilestone& Milestones() {
    return *ConfigManager::instance()->ConfigEventShortTimeMilestone.Get();
}

}  // namespace

void EventRankView::OnEnable() {
    claiming = false;
    btnTabLeaderBoard->SetActive(EventScore::HasBoard());
    ShowTab(Tab::Milestones);
}

void EventRankView::ShowTab(Tab tab) {
    const bool leaderboard = tab == Tab::Leaderboard;
    btnTabMilestoneRewards->SetOnSilently(!leaderboard);
    btnTabLeaderBoard->SetOnSilently(leaderboard);
    milestoneRewardGroup->SetActive(!leaderboard);
    leaderboardGroup->Object().SetActive(leaderboard);
    txtCaption->SetTextId(leaderboard ? kLeaderboardCaption : Outbreak::Instance->GetMilestoneViewDes());
}

void EventRankView::PreRender() {
    constexpr bool kWithProgress = true;  // marks the milestones that are reached or claimed
    const int collected = Outbreak::EventCollected.Get();
    listEventShortTimeRewardItem.Show(Milestones().records,
                                      [&](EventShortTimeRewardItem& item, const auto& milestone, int index) {
                                          item.Init(index, *milestone, kWithProgress, collected);
                                      });
    const bool isOver = Outbreak::Instance->CurMyState == Outbreak::MyState::CollectReward;
    BtnClaim->SetActive(isOver && !claiming);
    InEvent->SetActive(!isOver);
    summary->Refresh();
    // All rewards are paid, but the player ended the game before End() could run.
    if (isOver && !claiming && collected >= Milestones().count()) {
        claiming = true;
        BtnClaim->SetActive(false);
        StartRoutine(End());
    }
}

// ---- After the event

void EventRankView::OnClaimRewardsClick() {
    if (std::exchange(claiming, true)) return;
    SoundManager::instance()->PlayAudio2D(EffectID::N_Claim_Quest);
    BtnClaim->SetActive(false);
    const auto collect = [this] {
        ShowTab(Tab::Milestones);
        StartRoutine(CollectRewards());
    };
    const auto allowRetry = [this] {
        claiming = false;
        BtnClaim->SetActive(true);
    };
    const bool isRankPaid = Outbreak::CollectRewardLeaderboard.Get() != 0;
    if (isRankPaid || !EventScore::HasBoard()) return collect();
    LeaderboardPanel::ClaimReward(this, collect, allowRetry);
}

bool EventRankView::IsNextUnlocked() const {
    const int next = Outbreak::EventCollected.Get();
    return next < listEventShortTimeRewardItem.Count() && listEventShortTimeRewardItem[next].Unlocked;
}

Routine<> EventRankView::CollectRewards() {
    constexpr float kScrollSeconds = 0.33f;
    constexpr bool kWithProgress = true;
    while (IsNextUnlocked()) {
        const int next = Outbreak::EventCollected.Get();
        EventShortTimeRewardItem& item = listEventShortTimeRewardItem[next];
        scrollRect->ScrollTo(*item.Get<engine::Box>(), kScrollSeconds);
        co_await engine::RealSeconds(kScrollSeconds);
        item.PlayAnim();
        while (item.IsPlaying()) co_await NextFrame();
        const auto& milestone = *Milestones().records[static_cast<std::size_t>(next)];
        EventShortTimePrize::PayMilestone(next, item.Position());
        item.Init(next, milestone, kWithProgress, /*eventCollected=*/next + 1);
        do co_await NextFrame();  // cards and boxes open a popup, and the next reward waits until it closes
        while (GUIManager::HasPopup());
    }
    co_await End();
}

Routine<> EventRankView::End() {
    co_await engine::RealSeconds(1);  // lets the player see the last reward
    AppsflyerEventTracking::TrackGetRewardsEventShortTime(
        Outbreak::Instance->CurEvent, Outbreak::EventCollected.Get(), GunInfoTracking::Now());
    Outbreak::Instance->OnEndCollectRewards();
    GUIManager::instance()->BackInner(ViewLayerType::Main);  // BackHandle refuses while `claiming` is true
}

std::string EventRankView::GetBackWarning() const {
    return std::string(claiming ? GUIManager::CAN_NOT_BACK : "");
}

}  // namespace Orvale
