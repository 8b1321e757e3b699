#pragma once

#include <unordered_map>

#include "engine/scene/component.h"

namespace Orvale {

// Despite its name, this component verifies nothing. It is optional on an animator's object.
// AnimatorParameterExtensions::HasParameter caches its answers here.
class VerifyAnimatorParameter : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::unordered_map<int, bool> Keys;  // by the hash of a parameter's name: whether the controller has it
};

}  // namespace Orvale
