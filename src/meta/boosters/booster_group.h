#pragma once

#include <vector>

#include "meta/boosters/buff_depended_ui.h"

namespace Orvale {

// A row or column of booster badges. Hidden badges take no room in it.
class BoosterGroup : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnLateFrame() override;

    std::vector<engine::Ref<BuffDependedUI>> displayedBoosters;
};

}  // namespace Orvale
