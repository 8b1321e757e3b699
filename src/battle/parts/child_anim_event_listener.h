#pragma once

#include <functional>
#include <string>

#include "engine/scene/component.h"

namespace Orvale {

// Passes events of the animation clips that play on its object on to the owner of the model, who sets
// `AnimTrigger`.
class ChildAnimEventListener : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void CallTrigger(std::string param);  // called by the clips

    std::function<void(const std::string& param)> AnimTrigger;
};

}  // namespace Orvale
