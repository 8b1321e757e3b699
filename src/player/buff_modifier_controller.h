#pragma once

#include "engine/scene/component.h"

namespace Orvale {

enum class BuffModifierType { Damage };

// Holds what changes the player's values for a while. Nothing does yet.
class BuffModifierController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    double ApplyBuff(BuffModifierType) const { return 0; }  // the share that is added
};

}  // namespace Orvale
