#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Marks a hole in the map through which enemies come. HoleManager collects them.
class DHole : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Whether enemies go down or up through the hole. So far no enemy uses holes.
    DESCRIBED_NESTED_ENUM(HoleType, int, None = 0, Down = 1, Up = 2)

    HoleType holeType = HoleType::None;
    int curZombieuuid = 0;  // meant for the `uuid` of the enemy who uses the hole; not used
};

}  // namespace Orvale
