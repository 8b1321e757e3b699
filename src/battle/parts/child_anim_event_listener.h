#pragma once

#include <functional>
#include <string>

#include "engine/scene/component.h"

namespace Orvale {

// Hears the events of the clips that play on its object, and hands them on to whoever owns the model.
class ChildAnimEventListener : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void CallTrigger(std::string param);

    std::function<void(const std::string& param)> AnimTrigger;
};

}  // namespace Orvale
