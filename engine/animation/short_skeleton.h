#pragma once

#include "engine/data/value.h"

namespace engine {

// In the "skeleton" of a template, a single line describes each bone of a figure (docs/physics.md). This
// function turns the skeleton into the usual form of a template: objects with colliders, bodies and joints.
// `object` is the template's object that contains the skeleton, and the result has the members to add to it.
Value WriteOutSkeleton(const Value& skeleton, const Value& object);

}  // namespace engine
