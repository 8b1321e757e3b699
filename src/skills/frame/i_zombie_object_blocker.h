#pragma once

#include "engine/math/vector.h"

namespace Orvale {

// Something of a skill that stands between the player and those who attack him.
class IZombieObjectBlocker {
public:
    virtual bool IsHit(engine::Vec3 attackerPosition) = 0;  // true when it takes the blow

protected:
    ~IZombieObjectBlocker() = default;
};

}  // namespace Orvale
