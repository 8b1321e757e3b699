#pragma once

#include "zombies/kinds/humvee/parts/humvee_shot_off_component.h"

namespace Orvale {

// A wheel. The first bullet that hits it leaves it with a flat tyre.
class HumveeWheelComponent final : public HumveeShotOffComponent {
    DESCRIBED(HumveeShotOffComponent)
    void SetPhaseBehit() override;
};

}  // namespace Orvale
