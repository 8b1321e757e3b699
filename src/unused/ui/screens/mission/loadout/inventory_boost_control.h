#pragma once

#include <string>

#include "engine/ui/widgets.h"
#include "terms/boost_items.h"

namespace Orvale {

// A boost that the player has, in the same panel. Nothing can be done with it any more.
class InventoryBoostControl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init();
    void InventoryClick() {}
    void ResetBoost() {}
    void CheckIfUsedAsDefault() {}

    BoostItems boostItem = BoostItems::None;
    std::string iconName;

private:
    engine::Ref<engine::Label> iconX, numlbBoost, lbTimeTrial;
    engine::Ref<engine::Image> icon, iconInfinity;
};

}  // namespace Orvale
