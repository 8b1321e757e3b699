#pragma once

#include <vector>

#include "meta/tower/tower_node.h"

namespace Orvale {

// A piece of the strip of floors on the tower's screen.
class TowerMapBG : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void FillButton(int from, int reached);

    std::vector<engine::Ref<TowerNode>> btnTowers;
};

}  // namespace Orvale
