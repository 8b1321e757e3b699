#pragma once

#include <string>

#include "engine/ui/widgets.h"
#include "terms/spinner_reward_type.h"

namespace Orvale {

// A cell with the picture and the amount of one reward.
class GameItemDisplay : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // `suffix` follows the amount, for example "/10 mins".
    void ShowItem(SpinnerRewardType type, int amount, const std::string& suffix = {});

    SpinnerRewardType ItemType = SpinnerRewardType::Cash1;

private:
    engine::Ref<engine::Image> _img;
    engine::Ref<engine::Label> _text;
};

}  // namespace Orvale
