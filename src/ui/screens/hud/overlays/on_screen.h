#pragma once

#include "engine/scene/scene_object.h"

namespace Orvale {

// Where the player sees a point of the world, in pixels. For a point behind him, the result is far off the
// screen.
engine::Vec3 ScreenPointOf(engine::Vec3 worldPoint);
// Puts an object of a canvas at a point of the screen, and then moves it by `further`, in units of the
// canvas.
void PutOnScreen(engine::SceneObject& object, engine::Vec3 screenPoint, engine::Vec2 further = {});

}  // namespace Orvale
