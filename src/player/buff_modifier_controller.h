#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Holds what changes the player's values for a while. Nothing does yet.
class BuffModifierController : public engine::Component {
    DESCRIBED(engine::Component)
};

}  // namespace Orvale
