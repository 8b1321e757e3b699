#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

// Switches its object off in battles in which the player starts at one of the stand points in `DeactivePos`.
class CustomByPlayerPos : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Aplly();  // does nothing before the battle is chosen

private:
    void OnSceneStart() override { Aplly(); }
    void OnFrame() override { Aplly(); }  // tries again until the battle is chosen

    std::vector<int> DeactivePos;
};

}  // namespace Orvale
