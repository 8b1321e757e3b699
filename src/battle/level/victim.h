#pragma once

#include <string>

#include "engine/scene/component.h"

namespace Orvale {

// A hostage whom enemies go for. No place has one yet.
class Victim : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void DecreaseHP(double damage) { curHP -= damage; }

    std::string Name;
    double curHP = 0;
};

}  // namespace Orvale
