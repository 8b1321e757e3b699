#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class ZombiePartDetectOnHit;

// A rocket. No gun has it yet: it keeps its orders, and hurts nobody.
class RocketLauncherBullet : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct Orders {
        engine::Ref<ZombiePartDetectOnHit> part;  // none: it flies to the destination
        engine::Vec3 destination;
        bool freezeBySkin = false, powerFirstBullet = false;
        float delay = 0;
        int index = -1;  // among those without a target
    } orders;
};

}  // namespace Orvale
