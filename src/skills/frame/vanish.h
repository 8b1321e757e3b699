#pragma once

#include "engine/core/tween.h"
#include "engine/scene/component.h"

namespace Orvale {

// Shrinks the object to nothing. The object itself stays, and its owner gives it back to its pool.
inline engine::Routine<> Vanish(engine::SceneObject& object, float seconds = 0.125f) {
    engine::Tween::Scale(object, {}, seconds);
    co_await engine::Seconds(seconds);
}

}  // namespace Orvale
