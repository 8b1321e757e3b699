#pragma once

#include "zombies/kinds/humvee/parts/humvee_component.h"

namespace Orvale {

class HumveeAntenaComponent final : public HumveeComponent {
    DESCRIBED(HumveeComponent)
    void SetPhaseBehit() override;
};

}  // namespace Orvale
