#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

// A grid of places between which the player can step. The game looks for it on an object named
// "PositionCharaterStand". So far only the test scene Yard has such an object.
class PointStandOnScene : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Lines and columns count from 0. A number beyond the last stands for the last.
    engine::Vec3 GetPosStandByIndex(int line, int colum) const;
    void Replay();  // from now on the player counts as standing at the default place; doesn't move him

    int maxLine = 3, maxColum = 3;  // how many lines and columns there are

private:
    void OnSceneStart() override { Replay(); }

    std::vector<engine::Ref<engine::SceneObject>> arrPointStand;  // the first line, then the second …
    int defaultLine = 1, defaultColum = 1;
};

}  // namespace Orvale
