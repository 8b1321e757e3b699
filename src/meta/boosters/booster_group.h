#pragma once

#include <vector>

#include "meta/boosters/buff_depended_ui.h"

namespace Orvale {

// Badges in a row or column, where only those that show take room.
class BoosterGroup : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnLateFrame() override;

    std::vector<engine::Ref<BuffDependedUI>> displayedBoosters;
};

}  // namespace Orvale
