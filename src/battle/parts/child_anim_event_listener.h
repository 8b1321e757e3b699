#pragma once

#include <functional>
#include <string>

#include "engine/scene/component.h"

namespace Orvale {

// Tells the owner of a model about the events of its animation clips. The component is on the object that
// plays the clips, and the owner sets `AnimTrigger`.
class ChildAnimEventListener : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void CallTrigger(std::string param);  // called by the clips; `param` is the event's name

    std::function<void(const std::string& param)> AnimTrigger;
};

}  // namespace Orvale
