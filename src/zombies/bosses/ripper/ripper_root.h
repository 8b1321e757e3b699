#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace engine {
class Spline;
}

namespace Orvale {

struct SkillRoute {
    DESCRIBED_RECORD()

    engine::Ref<engine::Spline> Spline0, Spline1;  // the ways of his left vine and of his right vine
};

// Belongs to the object "RipperRoot" of a scene. Each route is a way on which the Vine Ripper
// (ZombieRipperBoss2023) can send his vines to the player. His mission chooses one of them.
class Ripper2023RootBase : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::vector<SkillRoute> Route;
};

}  // namespace Orvale
