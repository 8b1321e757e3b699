#pragma once

#include <functional>

#include "engine/scene/scene_object.h"

namespace engine {

// The object with this name that is the fewest levels below `above`, active or not; nullptr if there is none.
SceneObject* FindNearestBelow(const SceneObject& above, std::string_view name);

// An inert copy that has only the components for which `keeps` is true, such as those that draw the object.
// The copy has a parent of its own, which the caller destroys when the copy is no longer needed.
Ref<SceneObject> BareCopy(SceneObject& original, const std::function<bool(const Component&)>& keeps);

}  // namespace engine
