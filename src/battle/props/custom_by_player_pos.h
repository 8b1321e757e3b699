#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

// Takes its object away in battles in which the player begins at one of these stand points.
class CustomByPlayerPos : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Aplly();

private:
    void OnSceneStart() override { Aplly(); }
    void OnFrame() override { Aplly(); }

    std::vector<int> DeactivePos;
};

}  // namespace Orvale
