#pragma once

#include "engine/scene/scene_object.h"

namespace Orvale {

// A limb as a loose model, which begins in the pose that it had on the enemy.
class DropPart : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void MapToParentBones(const engine::SceneObject& parent);

    engine::Ref<engine::SceneObject> root;  // of its own bones
};

}  // namespace Orvale
