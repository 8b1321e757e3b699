#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class ZombiePartDetectOnHit;

// The wounds that bullets leave on an enemy. No enemy shows any yet.
class BloodyBulletHole : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void Create(ZombiePartDetectOnHit& part, engine::Vec3 hitPoint) = 0;
};

}  // namespace Orvale
