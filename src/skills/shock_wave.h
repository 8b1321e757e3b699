#pragma once

#include "engine/scene/component.h"
#include "terms/damage_type.h"

namespace Orvale {

// A shot of the shock wave gun. There is no such gun yet.
class ShockWave : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void AddKill() { ++kills; }

    double damage = 0;
    DamageType damageType = DamageType::Normal;
    int kills = 0;
};

}  // namespace Orvale
