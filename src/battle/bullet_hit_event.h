#pragma once

#include "engine/math/vector.h"

namespace Orvale {

// A bullet has hit something at `posHit`. QueenRootBase takes this event, but nothing sends it yet.
struct BulletHitEvent {
    engine::Vec3 posHit;
};

}  // namespace Orvale
