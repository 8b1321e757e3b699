#pragma once

#include "engine/scene/scene_object.h"

namespace Orvale {

// Makes a copy of a figure as it looks now. The copy keeps the figure's pose, does nothing, and stays when
// the figure is removed.
engine::Ref<engine::SceneObject> MakeLikeness(engine::SceneObject& figure);

}  // namespace Orvale
