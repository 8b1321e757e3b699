#pragma once

#include "engine/ui/widgets.h"
#include "terms/boost_items.h"

namespace Orvale {

// A boost's slot in the older loadout panel; an empty one is out of sight.
class EquippedBoostControl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init() { ResetBoost(); }
    void ResetBoost() { Object().SetLocalAngles({0, boostItem == BoostItems::None ? 90.0f : 0, 0}); }
    void EquippedClick() {}

    BoostItems boostItem = BoostItems::None;
};

}  // namespace Orvale
