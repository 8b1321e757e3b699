#pragma once

#include <unordered_map>

#include "engine/scene/component.h"

namespace Orvale {

// An optional component on an animator's object. AnimatorParameterExtensions::HasParameter caches its answers
// here.
class VerifyAnimatorParameter : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::unordered_map<int, bool> Keys;  // by the hash of a parameter's name: whether the controller has it
};

}  // namespace Orvale
