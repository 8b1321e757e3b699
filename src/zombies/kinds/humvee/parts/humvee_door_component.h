#pragma once

#include "zombies/kinds/humvee/parts/humvee_shot_off_component.h"

namespace Orvale {

// A door. The first bullet that hits it knocks it off. The forward direction of its object points away from
// the car, and the door flies there.
class HumveeDoorComponent final : public HumveeShotOffComponent {
    DESCRIBED(HumveeShotOffComponent)
    void SetPhaseBehit() override;
};

}  // namespace Orvale
