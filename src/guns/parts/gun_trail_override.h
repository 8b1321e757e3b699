#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class Eff_BulletTrail;

// A gun's model has this component if the gun's bullets leave a trail of their own instead of the usual
// trail.
class GunTrailOverride : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Ref<Eff_BulletTrail> eff_BulletTrail;
};

}  // namespace Orvale
