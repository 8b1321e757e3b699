#pragma once

#include "engine/core/tween.h"
#include "engine/ui/widgets.h"

namespace Orvale {

class RewardCell;
struct ConfigEventShortTimeMilestoneRecord;

// A milestone of the event: what it pays, and what it takes.
class EventShortTimeRewardItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // With `checkData` it tells whether he has reached it, and whether it has paid.
    void Init(int index, const ConfigEventShortTimeMilestoneRecord& record, bool checkData,
              int eventCollected);
    void PlayAnim();  // it pays
    bool IsPlaying() const { return anim.IsRunning(); }

    bool Unlocked = false;  // reached

private:
    engine::Ref<RewardCell> Reward;
    engine::Ref<engine::Label> Rank, Required;
    engine::Ref<engine::SceneObject> Token;         // beside a number of tokens
    engine::Ref<engine::SceneObject> Effect, Dark;  // it waits to be claimed; it is too late
    engine::Tween anim;
};

}  // namespace Orvale
