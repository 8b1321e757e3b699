#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class GunController;

// The base of components on those bullets of a kill-cam that do more than fly straight ahead, such as the
// pellets of a shotgun. LastShotAction calls Init when the film begins.
class LastShotBullet : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void Init(GunController& gunController) = 0;
};

}  // namespace Orvale
