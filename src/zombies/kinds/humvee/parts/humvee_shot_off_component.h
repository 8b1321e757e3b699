#pragma once

#include "zombies/kinds/humvee/parts/humvee_component.h"

namespace Orvale {

// What only bullets and the explosion break.
class HumveeShotOffComponent : public HumveeComponent {
    DESCRIBED(HumveeComponent)
    void SetPhaseDestroy(double) override {}
    void SetPhaseExplosion(engine::Vec3 exploPos) override;
};

}  // namespace Orvale
