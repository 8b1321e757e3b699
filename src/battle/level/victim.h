#pragma once

#include <string>

#include "engine/scene/component.h"

namespace Orvale {

// A hostage whom enemies go for. No place has one yet.
class Victim : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::string Name;
};

}  // namespace Orvale
