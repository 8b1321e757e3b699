#pragma once

#include "zombies/kinds/humvee/parts/humvee_component.h"

namespace Orvale {

// The aerial. The first bullet that hits it throws it off.
class HumveeAntenaComponent final : public HumveeComponent {
    DESCRIBED(HumveeComponent)
    void SetPhaseBehit() override;
};

}  // namespace Orvale
