#pragma once

#include "battle/bullet_hit.h"

namespace Orvale {

class PlayerController;

// Glass that takes several shots. Nothing has any yet.
class HitableGlass : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void BeHit(PlayerController& player, double damage, const BulletHit& hit, float trailSize) = 0;
};

}  // namespace Orvale
