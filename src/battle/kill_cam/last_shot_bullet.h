#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class GunController;

// On a kill-cam's bullet that does more than fly.
class LastShotBullet : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void Init(GunController& gunController) = 0;
};

}  // namespace Orvale
