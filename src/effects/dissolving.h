#pragma once

#include "engine/core/tween.h"

namespace Orvale {

// All solids on and below an object vanish (1) or appear (0), from what they are now.
void Dissolve(engine::SceneObject& object, float to, float seconds, float delay = 0);

}  // namespace Orvale
