#pragma once

#include "engine/scene/component.h"
#include "terms/damage_type.h"

namespace Orvale {

// A burst of the flame thrower. There is no such gun yet.
class Flame : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr float DAMAGE_PERCENT_ONFIRE = 0.05f;  // of a hit, in the first tick of its fire
    void AddKill() { ++kills; }

    double damage = 0;
    DamageType damageType = DamageType::Normal;
    int kills = 0;
};

}  // namespace Orvale
