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
    const bool isPaid = checkData && index < eventCollected;
    Unlocked = checkData && EventShortTimeController::GetMilestoneCount() >= record.MissionFinished;
    Reward->Show(EventShortTimePrize::Of(record));
    Reward->SetMark(isPaid                   ? RewardCell::Mark::Claimed
                    : checkData && !Unlocked ? RewardCell::Mark::Locked
                                             : RewardCell::Mark::None);
    Rank->SetText("#{0}", index + 1);
    Required->SetText(event.GetMilestoneText(record.MissionFinished));
    Token->SetActive(event.CurEvent.EventForm == 3);
    Effect->SetActive(Unlocked && !isPaid);
    Dark->SetActive(checkData && !Unlocked &&
                    event.CurMyState == EventShortTimeController::MyState::CollectReward);
}

void EventShortTimeRewardItem::PlayAnim() {
    anim.Kill();
    anim = engine::Tween::Punch(Object(), engine::Tween::Of::Scale, engine::Vec3::One() * 0.2f, 0.5f);
}

}  // namespace Orvale
