#pragma once

#include "zombies/kinds/humvee/parts/humvee_component.h"

namespace Orvale {

// The body of the car. The more health the car has lost, the more smoke and fire comes out of it. The
// explosion replaces it by a wreck.
class HumveeBodyComponent final : public HumveeComponent {
    DESCRIBED(HumveeComponent)
    void SetPhaseDestroy(double hpThreshold) override;
    void SetPhaseExplosion(engine::Vec3 exploPos) override;

    ObjectRef group_Eff_1, group_Eff_2, group_Eff_3, group_Eff_4;  // smoke and fire; see SetPhaseDestroy
};

}  // namespace Orvale
