#pragma once

#include "engine/scene/scene_object.h"

namespace Orvale {

// Turns a revolver's cylinder with the bullets in it, and lets its hammer fall. Models may lack any of these
// parts.
class MagnumComponentAnimation : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void StartRotate();  // after a shot

private:
    engine::Ref<engine::SceneObject> Cylinder, BulletHolder, Hammer;
};

}  // namespace Orvale
