#pragma once

#include "engine/scene/scene_object.h"

namespace Orvale {

// One thing that a shot has hit. A list of these describes a whole shot, in the order in which it hits them.
struct BulletHit {
    engine::Ref<engine::SceneObject> hitObject;
    engine::Vec3 hitPosition;
    float distance = 0;   // metres along the shot, from its start
    engine::Vec3 normal;  // of the surface that was hit; zero for some gear
};

}  // namespace Orvale
