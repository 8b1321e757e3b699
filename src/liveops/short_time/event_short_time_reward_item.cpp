#include "liveops/short_time/event_short_time_reward_item.h"

#include "config/tables/liveops/config_event_short_time_rewards.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "liveops/short_time/event_short_time_prize.h"
#include "ui/parts/reward_cell.h"

namespace Orvale {

DESCRIBE(EventShortTimeRewardItem, Reward, Rank, Required, Token, Effect, Dark)

void EventShortTimeRewardItem::Init(int index, const ConfigEventShortTimeMilestoneRecord& record,
                                    bool checkData, int eventCollected) {
    const auto& event = *EventShortTimeController::Instance;
    const bool isClaimed = checkData && index < eventCollected;
    // In spite of its name, `MissionFinished` can also be a number of bosses or tokens.
    Unlocked = checkData && EventShortTimeController::GetMilestoneCount() >= record.MissionFinished;
    Reward->Show(EventShortTimePrize::Of(record));
    Reward->SetMark(isClaimed                ? RewardCell::Mark::Claimed
                    : checkData && !Unlocked ? RewardCell::Mark::Locked
                                             : RewardCell::Mark::None);
    Rank->SetText("#{0}", index + 1);
    Required->SetText(event.GetMilestoneText(record.MissionFinished));
    const bool countsTokens = event.CurEvent.EventForm == 3;
    Token->SetActive(countsTokens);
    Effect->SetActive(Unlocked && !isClaimed);
    const bool isEventOver = event.CurMyState == EventShortTimeController::MyState::CollectReward;
    Dark->SetActive(checkData && !Unlocked && isEventOver);
}

void EventShortTimeRewardItem::PlayAnim() {
    constexpr float kGrowth = 0.2f, kSeconds = 0.5f;  // the cell grows by a fifth for a moment
    anim.Kill();
    anim = engine::Tween::Punch(Object(), engine::Tween::Of::Scale, engine::Vec3::One() * kGrowth, kSeconds);
}

}  // namespace Orvale
