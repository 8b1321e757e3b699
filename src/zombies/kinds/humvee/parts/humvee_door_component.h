#pragma once

#include "zombies/kinds/humvee/parts/humvee_shot_off_component.h"

namespace Orvale {

// Its object faces away from the vehicle: there it flies.
class HumveeDoorComponent final : public HumveeShotOffComponent {
    DESCRIBED(HumveeShotOffComponent)
    void SetPhaseBehit() override;
};

}  // namespace Orvale
