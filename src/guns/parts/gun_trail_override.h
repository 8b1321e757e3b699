#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class Eff_BulletTrail;

// On a gun's model whose bullets leave another trail than the usual one.
class GunTrailOverride : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Ref<Eff_BulletTrail> eff_BulletTrail;
};

}  // namespace Orvale
