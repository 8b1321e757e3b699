#pragma once

#include "engine/scene/scene_object.h"

namespace Orvale {

// A still thing that looks as a figure does now: its solids in their pose, without behaviour. It stays when
// the figure goes.
engine::Ref<engine::SceneObject> MakeLikeness(engine::SceneObject& figure);

}  // namespace Orvale
