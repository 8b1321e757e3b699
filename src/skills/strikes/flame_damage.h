#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class PlayerController;

// The flame of hell fire. No gun has it yet: it keeps its orders, and hurts nobody.
class FlameDamage : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(double fireDamage, float reach, PlayerController&) { damage = fireDamage, range = reach; }

    double damage = 0;
    float range = 0;
};

}  // namespace Orvale
