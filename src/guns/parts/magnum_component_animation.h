#pragma once

#include "engine/scene/scene_object.h"

namespace Orvale {

// Turns a revolver's cylinder and lets its hammer fall. Any of the three may be missing.
class MagnumComponentAnimation : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void StartRotate();

private:
    engine::Ref<engine::SceneObject> Cylinder, BulletHolder, Hammer;
};

}  // namespace Orvale
