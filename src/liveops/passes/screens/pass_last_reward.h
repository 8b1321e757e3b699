#pragma once

#include "engine/ui/widgets.h"
#include "terms/event_id.h"

namespace Orvale {

class RewardPassElement;
struct ConfigPassLoopRewardRecord;

// At the end of a track: the reward that experience beyond the last tier brings again and again.
class PassLastReward : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Setup(const ConfigPassLoopRewardRecord& loop, EventID pass);
    void UpdateInfo();

private:
    engine::Ref<RewardPassElement> reward;
    engine::Ref<engine::Image> progress;
    engine::Ref<engine::Label> txt_CurrentEXP, txt_LimitReward, txt_Description;
    engine::Ref<engine::SceneObject> go_HighLight;
    const ConfigPassLoopRewardRecord* configLastReward = nullptr;
    EventID eventID{};
};

}  // namespace Orvale
