#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class PlayerController;

// What a skill throws comes from beside the player's gun and turns over in the air.
namespace Throws {

engine::Vec3 BesideGun(const PlayerController& player);  // ahead of it and to the left

struct Hop {
    engine::Vec3 to;
    float rise = 3.0f / 7;  // how high its arc is for each metre of the way; 7 metres count at most
    float seconds = 1.25f;
    float degrees = -1800;  // by which what is seen turns over
};
engine::Routine<> Fly(engine::SceneObject& item, engine::SceneObject& seen, Hop hop);

}  // namespace Throws
}  // namespace Orvale
