#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class PlayerController;
enum class DamageType : int;

// The lava under an enemy. No gun has it yet: it keeps its orders, and hurts nobody.
class HadesSkill : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(engine::Vec3 /*position*/, double lavaDamage, DamageType, PlayerController&) {
        damage = lavaDamage;
    }

    double damage = 0;
};

}  // namespace Orvale
