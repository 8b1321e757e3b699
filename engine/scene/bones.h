#pragma once

#include <string_view>

#include "engine/scene/component.h"

namespace engine {

// The first object of that name anywhere below another, which itself is ".". Nothing when there is none.
SceneObject* FindBone(SceneObject& above, std::string_view name, bool withInactive = true);

}  // namespace engine
