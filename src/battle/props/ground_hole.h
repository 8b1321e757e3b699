#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// A hole from which an enemy crawls. At the start of the scene its model `HoleGO` is put onto the ground.
class GroundHole : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Vec2 Offset;  // x is the model's pitch in degrees, y its height above the ground in metres

private:
    void OnSceneStart() override;

    engine::Ref<engine::SceneObject> HoleGO;
};

}  // namespace Orvale
