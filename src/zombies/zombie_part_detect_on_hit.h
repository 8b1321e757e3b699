#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// A part of an enemy's body that can be hit.
class ZombiePartDetectOnHit : public engine::Component {
    DESCRIBED(engine::Component)
};

}  // namespace Orvale
