#pragma once

#include <string>

#include "engine/ui/widgets.h"
#include "terms/spinner_reward_type.h"

namespace Orvale {

// The picture and the amount of one reward.
class GameItemDisplay : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowItem(SpinnerRewardType type, int amount, const std::string& suffix = {});

    SpinnerRewardType ItemType = SpinnerRewardType::Cash1;

private:
    engine::Ref<engine::Image> _img;
    engine::Ref<engine::Label> _text;
};

}  // namespace Orvale
