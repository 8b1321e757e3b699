#pragma once

#include <vector>

#include "meta/tower/tower_node.h"

namespace Orvale {

// The strip of floors on the tower's screen consists of several backgrounds. This is one of them, with the
// buttons of its floors.
class TowerMapBG : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Shows the floors that begin with `from`. `reached` is the floor that the player plays next.
    void FillButton(int from, int reached);

    std::vector<engine::Ref<TowerNode>> btnTowers;
};

}  // namespace Orvale
