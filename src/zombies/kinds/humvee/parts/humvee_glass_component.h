#pragma once

#include "zombies/kinds/humvee/parts/humvee_shot_off_component.h"

namespace Orvale {

// Its object faces into the vehicle: it flies the other way.
class HumveeGlassComponent final : public HumveeShotOffComponent {
    DESCRIBED(HumveeShotOffComponent)
    void SetPhaseBehit() override;
};

}  // namespace Orvale
