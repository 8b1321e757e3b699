#pragma once

#include "engine/ui/widgets.h"
#include "terms/event_id.h"

namespace Orvale {

class RewardPassElement;
struct ConfigPassLoopRewardRecord;

// The loop reward, at the end of the raid pass's track. After the last tier, the player can claim it again
// and again for further experience, up to a limit.
class PassLastReward : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Setup(const ConfigPassLoopRewardRecord& loop, EventID pass);
    void UpdateInfo();  // shows the present experience and number of claims

private:
    engine::Ref<RewardPassElement> reward;
    engine::Ref<engine::Image> progress;
    engine::Ref<engine::Label> txt_CurrentEXP, txt_LimitReward, txt_Description;
    engine::Ref<engine::SceneObject> go_HighLight;  // shows when the player has reached the last tier
    const ConfigPassLoopRewardRecord* configLastReward = nullptr;  // the loop reward; null before Setup
    EventID eventID{};
};

}  // namespace Orvale
