#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

// Switches its object off in battles in which the player starts at one of the stand points in `DeactivePos`.
class CustomByPlayerPos : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Aplly();

private:
    void OnSceneStart() override { Aplly(); }
    void OnFrame() override { Aplly(); }  // tries again until a battle is chosen

    std::vector<int> DeactivePos;
};

}  // namespace Orvale
