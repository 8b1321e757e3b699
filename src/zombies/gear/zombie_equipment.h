#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// What one of the classic enemies carries. There are no such kinds yet.
class ZombieEquipment : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool hasHat = false, hasShield = false;
};

}  // namespace Orvale
