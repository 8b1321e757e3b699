#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

// A grid of places between which the player can step. The game looks for it on an object named
// "PositionCharaterStand". No map has such an object yet.
class PointStandOnScene : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Vec3 GetPosStandByIndex(int line, int colum) const;
    void Replay();  // lets the player count as standing at the default place, without moving him

    int maxLine = 3, maxColum = 3;  // how many lines and columns there are

private:
    void OnSceneStart() override { Replay(); }

    std::vector<engine::Ref<engine::SceneObject>> arrPointStand;  // the first line, then the second …
    int defaultLine = 1, defaultColum = 1;
};

}  // namespace Orvale
