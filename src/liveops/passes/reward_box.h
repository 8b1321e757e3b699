#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

struct ConfigRaidPassRecord;
struct Prize;

// A cell in a list of the quest pass's paid rewards. It is a square, but for a skin it is wide and golden.
class RewardBox : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetReward(const ConfigRaidPassRecord& tier);  // shows the paid reward of this tier
    void SetReward(const Prize& prize);

    engine::Ref<engine::Label> txtRewardDesc;  // the name of a skin, or the amount of another reward

private:
    engine::Ref<engine::Image> imgFrame, imgBG, imgReward;
};

}  // namespace Orvale
