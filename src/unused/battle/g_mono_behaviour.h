#pragma once

#include <string>

#include "engine/scene/component.h"

namespace Orvale {

// A component that carries the name of a script.
class GMonoBehaviour : public engine::Component {
    DESCRIBED(engine::Component)
private:
    std::string _scriptName;
};

}  // namespace Orvale
