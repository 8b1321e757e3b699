#pragma once

#include "engine/core/tween.h"

namespace Orvale {

// Lets all models (engine::Solids) on and below an object vanish (`to` is 1) or appear (`to` is 0). After
// `delay` seconds, this begins at the present state and takes `seconds`. With 0 `seconds`, the models change
// at once, and `delay` is ignored.
void Dissolve(engine::SceneObject& object, float to, float seconds, float delay = 0);

}  // namespace Orvale
