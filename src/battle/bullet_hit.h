#pragma once

#include "engine/scene/scene_object.h"

namespace Orvale {

// One thing that a shot met. A list of them describes one shot, in its order.
struct BulletHit {
    engine::Ref<engine::SceneObject> hitObject;
    engine::Vec3 hitPosition;
    float distance = 0;  // from the start, along the shot
    engine::Vec3 normal;
};

}  // namespace Orvale
