#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// The hole from which an enemy creeps. Its picture lies on the ground.
class GroundHole : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Vec2 Offset;  // pitch and height

private:
    void OnSceneStart() override;

    engine::Ref<engine::SceneObject> HoleGO;
};

}  // namespace Orvale
