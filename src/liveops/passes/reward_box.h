#pragma once

#include <string>

#include "engine/ui/widgets.h"
#include "terms/item_type.h"

namespace Orvale {

struct ConfigRaidPassRecord;

// One premium reward of the quest pass, in a list of them: money in a square, a skin in a wide golden cell.
class RewardBox : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetReward(const ConfigRaidPassRecord& tier);  // an unknown kind leaves it as it is
    void SetReward(ItemType type, int amount, const std::string& id = {});

    engine::Ref<engine::Label> txtRewardDesc;

private:
    engine::Ref<engine::Image> imgFrame, imgBG, imgReward;
};

}  // namespace Orvale
