#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

// A grid of places between which the player can step. It lies on an object named "PositionCharaterStand"; no
// place has one.
class PointStandOnScene : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Vec3 GetPosStandByIndex(int line, int colum) const;
    void Replay();

    int maxLine = 3, maxColum = 3;

private:
    void OnSceneStart() override { Replay(); }

    std::vector<engine::Ref<engine::SceneObject>> arrPointStand;  // line by line
    int defaultLine = 1, defaultColum = 1;
};

}  // namespace Orvale
