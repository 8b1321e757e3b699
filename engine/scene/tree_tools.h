#pragma once

#include <functional>

#include "engine/scene/scene_object.h"

namespace engine {

// The object of this name that is the fewest steps below another, active or not; nothing when there is none.
SceneObject* FindNearestBelow(const SceneObject& above, std::string_view name);

// An inert copy with only those components that `keeps` wants: the look of a thing without its behaviour.
// Its parent is an inert holder, to be destroyed when the copy is no longer needed.
Ref<SceneObject> BareCopy(SceneObject& original, const std::function<bool(const Component&)>& keeps);

}  // namespace engine
