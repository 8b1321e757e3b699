#pragma once

#include "zombies/kinds/humvee/parts/humvee_component.h"

namespace Orvale {

// The bonnet, which covers the car's engine. Its object is upside down: its up direction points down at the
// engine.
class HumveeCapoComponent final : public HumveeComponent {
    DESCRIBED(HumveeComponent)
public:
    static void SpringOpen(engine::RigidBody& bonnet);  // pushes a bonnet up that is already loose

private:
    void SetPhaseDestroy(double hpThreshold) override;
    void SetPhaseExplosion(engine::Vec3 exploPos) override;
};

}  // namespace Orvale
