#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace engine {
class Spline;
}

namespace Orvale {

struct SkillRoute {
    DESCRIBED_RECORD()

    engine::Ref<engine::Spline> Spline0, Spline1;  // of his left vine and his right one
};

// On the object "RipperRoot" of a scene: the ways that the second Ripper boss can send his vines.
class Ripper2023RootBase : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::vector<SkillRoute> Route;
};

}  // namespace Orvale
