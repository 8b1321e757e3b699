#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class PlayerController;
class ZombieBase;
enum class DamageType : int;

// The source of a chain of lightning. No gun has it yet: it keeps its orders, and hurts nobody.
class ZeusSkill : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(ZombieBase&, engine::Vec3 /*posEffect*/, double /*originDamage*/, double boltDamage,
              float /*subDamageRate*/, DamageType, PlayerController&) {
        damage = boltDamage;
    }

    double damage = 0;
};

}  // namespace Orvale
