#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class ZombieBase;

// A fence that enemies have to break down. No scene has one yet.
class ObstacleBase : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual bool IsStanding() const = 0;
    virtual void AddStuckZombie(ZombieBase& zombie) = 0;
    virtual void RemoveStuckZombie(ZombieBase&) {}
    virtual void AttackByZombie(double damage) = 0;
};

}  // namespace Orvale
