#pragma once

#include "zombies/kinds/humvee/parts/humvee_shot_off_component.h"

namespace Orvale {

// A window. The first bullet that hits it knocks it out. The forward direction of its object points into the
// car, and the window flies the opposite way.
class HumveeGlassComponent final : public HumveeShotOffComponent {
    DESCRIBED(HumveeShotOffComponent)
    void SetPhaseBehit() override;
};

}  // namespace Orvale
