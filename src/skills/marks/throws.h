#pragma once

#include "engine/math/rotation.h"

namespace engine {
class SceneObject;
}

namespace Orvale {

class PlayerController;

// What a skill throws comes from beside the player's gun and turns over in the air.
namespace Throws {

engine::Vec3 BesideGun(const PlayerController& player);  // ahead of it and to the left

// To a place, in hops. The way counts up to seven metres, and so high is the arc for each of them.
struct Hop {
    engine::Vec3 to;
    float rise = 3.0f / 7;
    float seconds = 1.25f;
    float degrees = -1800;  // by which what is seen turns over
};
// Faces the place and sets out. It is there after the hop's seconds.
void Start(engine::SceneObject& item, engine::SceneObject& seen, const Hop& hop);

}  // namespace Throws
}  // namespace Orvale
