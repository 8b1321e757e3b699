#pragma once

#include "engine/scene/scene_object.h"

namespace Orvale {

// Where the player sees a point of the world, in pixels; far off the screen when it is behind him.
engine::Vec3 ScreenPointOf(engine::Vec3 worldPoint);
// Puts an object of a canvas at a point of the screen, and from there further by units of the canvas.
void PutOnScreen(engine::SceneObject& object, engine::Vec3 screenPoint, engine::Vec2 further = {});

}  // namespace Orvale
