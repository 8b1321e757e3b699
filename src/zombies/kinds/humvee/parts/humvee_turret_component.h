#pragma once

#include "zombies/kinds/humvee/parts/humvee_component.h"

namespace Orvale {

// The turret with the car's gun. It never shoots.
class HumveeTurretComponent final : public HumveeComponent {
    DESCRIBED(HumveeComponent)
    void SetPhaseDestroy(double hpThreshold) override;
    void SetPhaseExplosion(engine::Vec3 exploPos) override;
};

}  // namespace Orvale
