#pragma once

#include "engine/core/tween.h"
#include "engine/ui/widgets.h"

namespace Orvale {

class RewardCell;
struct ConfigEventShortTimeMilestoneRecord;

// A cell that shows one milestone of the event: its reward, and what the player has to do for it.
class EventShortTimeRewardItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // With `checkData` the cell also shows whether the player has reached the milestone, and whether he has
    // claimed its reward. `eventCollected` is the number of milestones whose rewards he has claimed.
    void Init(int index, const ConfigEventShortTimeMilestoneRecord& record, bool checkData,
              int eventCollected);
    void PlayAnim();  // makes the cell grow for a moment, when the reward is claimed
    bool IsPlaying() const { return anim.IsRunning(); }

    bool Unlocked = false;  // whether the player has reached the milestone; false without `checkData`

private:
    engine::Ref<RewardCell> Reward;
    // `Rank` shows the number of the milestone ("#1"), and `Required` what the player has to do.
    engine::Ref<engine::Label> Rank, Required;
    engine::Ref<engine::SceneObject> Token;   // a picture of a token, beside the number of tokens
    engine::Ref<engine::SceneObject> Effect;  // shows while the reward can be claimed
    engine::Ref<engine::SceneObject> Dark;    // shows after the event if the milestone wasn't reached
    engine::Tween anim;
};

}  // namespace Orvale
