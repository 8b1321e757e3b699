#pragma once

#include <unordered_map>

#include "engine/scene/component.h"

namespace Orvale {

// Beside an animator: remembers which parameters its controller has, by the hash of their names.
class VerifyAnimatorParameter : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::unordered_map<int, bool> Keys;
};

}  // namespace Orvale
