#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// An egg that grows from wave to wave until enemies hatch. No mission has one yet.
class ZombieEgg : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void LevelUp() { ++level; }

    int level = 0;
};

}  // namespace Orvale
