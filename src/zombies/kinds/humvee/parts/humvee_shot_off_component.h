#pragma once

#include "zombies/kinds/humvee/parts/humvee_component.h"

namespace Orvale {

// The base class of doors, windows and wheels. Only a bullet or the explosion breaks them. How much health
// the car has lost does not matter to them.
class HumveeShotOffComponent : public HumveeComponent {
    DESCRIBED(HumveeComponent)
    void SetPhaseDestroy(double) override {}
    void SetPhaseExplosion(engine::Vec3 exploPos) override;
};

}  // namespace Orvale
