#pragma once

#include "zombies/kinds/humvee/parts/humvee_component.h"

namespace Orvale {

// The bonnet. Its own up points at the engine.
class HumveeCapoComponent final : public HumveeComponent {
    DESCRIBED(HumveeComponent)
public:
    static void SpringOpen(engine::RigidBody& bonnet);

private:
    void SetPhaseDestroy(double hpThreshold) override;
    void SetPhaseExplosion(engine::Vec3 exploPos) override;
};

}  // namespace Orvale
