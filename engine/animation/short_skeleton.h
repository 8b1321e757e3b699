#pragma once

#include "engine/data/value.h"

namespace engine {

// Writes out what a template's "skeleton" says with a line for each bone (docs/physics.md): the objects,
// their colliders, bodies and joints, as further members of `object`, the data that it stands in.
Value WriteOutSkeleton(const Value& skeleton, const Value& object);

}  // namespace engine
