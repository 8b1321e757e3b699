#pragma once

#include "zombies/kinds/humvee/parts/humvee_component.h"

namespace Orvale {

class HumveeTurretComponent final : public HumveeComponent {
    DESCRIBED(HumveeComponent)
    void SetPhaseDestroy(double hpThreshold) override;
    void SetPhaseExplosion(engine::Vec3 exploPos) override;
};

}  // namespace Orvale
