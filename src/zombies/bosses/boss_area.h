#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Marks where a boss moves. No scene has one yet.
class BossArea : public engine::Component {
    DESCRIBED(engine::Component)
};

}  // namespace Orvale
