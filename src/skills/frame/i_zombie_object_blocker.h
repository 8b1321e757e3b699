#pragma once

#include "engine/math/vector.h"

namespace Orvale {

// A thing of a skill that can protect the player from enemies, such as the wind wall.
class IZombieObjectBlocker {
public:
    // Whether the blocker takes a blow that comes from `attackerPosition`, so that it doesn't hurt the
    // player.
    virtual bool IsHit(engine::Vec3 attackerPosition) = 0;

protected:
    ~IZombieObjectBlocker() = default;
};

}  // namespace Orvale
