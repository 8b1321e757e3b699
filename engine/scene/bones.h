#pragma once

#include <string_view>

#include "engine/scene/component.h"

namespace engine {

// The first object with this name below `above`, depth first, whether it is a bone or not. The name "." means
// `above` itself. The result is nullptr if there is no such object. Without `withInactive`, objects that are
// switched off are left out, with all that is below them.
SceneObject* FindBone(SceneObject& above, std::string_view name, bool withInactive = true);

}  // namespace engine
