#pragma once

#include "zombies/kinds/humvee/parts/humvee_shot_off_component.h"

namespace Orvale {

// It faces outward.
class HumveeDoorComponent final : public HumveeShotOffComponent {
    DESCRIBED(HumveeShotOffComponent)
    void SetPhaseBehit() override;
};

}  // namespace Orvale
