#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

class ZombieBase;

// Something that an enemy throws at the player. No kind throws yet.
class OBThrowByZombie : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static std::vector<engine::Ref<OBThrowByZombie>>& obthrows();  // all that are about

    engine::Ref<ZombieBase> zombie;  // who threw it
    bool isActive = false, HasThrown = false;
};

}  // namespace Orvale
