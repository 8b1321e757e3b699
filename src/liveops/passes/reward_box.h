#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

struct ConfigRaidPassRecord;
struct Prize;

// One paid reward of the quest pass, in a list of them: a square, and a wide golden cell for a skin.
class RewardBox : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetReward(const ConfigRaidPassRecord& tier);
    void SetReward(const Prize& prize);

    engine::Ref<engine::Label> txtRewardDesc;

private:
    engine::Ref<engine::Image> imgFrame, imgBG, imgReward;
};

}  // namespace Orvale
