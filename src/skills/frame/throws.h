#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class PlayerController;

// Throws bottles, pumpkins and other things: they start beside the player's gun and turn over in the air.
namespace Throws {

engine::Vec3 BesideGun(const PlayerController& player);  // a place in front of the gun and to its left

struct Hop {
    engine::Vec3 to;        // where the thing lands
    float rise = 3.0f / 7;  // metres that the arc gets higher for each of the first 7 metres of the way
    float seconds = 1.25f;  // the time of the flight
    float degrees = -1800;  // how far the thing turns over on its way: five times
};
// Moves `item` along an arc. `view` is the child of `item` that players see; only this child turns over.
engine::Routine<> Fly(engine::SceneObject& item, engine::SceneObject& view, Hop hop);

}  // namespace Throws
}  // namespace Orvale
