#pragma once

#include "engine/math/vector.h"

namespace Orvale {

struct BulletHitEvent {
    engine::Vec3 posHit;
};

}  // namespace Orvale
