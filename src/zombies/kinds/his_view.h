#pragma once

#include <optional>

#include "engine/math/vector.h"

// Places in the player's view. Lurkers (athletes of level 2) and hellhounds (dogs of level 3) appear suddenly
// and close to the player, so they do it where he looks. "He" is the player in all names of this file.
namespace Orvale {

// In many scenes the player can turn only to some directions. This gives the yaw closest to `yaw` from which
// he can still turn `spare` degrees to both sides.
float WithinHisTurn(float yaw, float spare = 15);

// The place `metres` from the player and `degrees` to the right of his aim, at the height of his feet.
engine::Vec3 BesideHisAim(float degrees, float metres);

// Whether an enemy who breaks out of the ground at `place` has room there and is seen by the player. Neither
// the gun nor the HUD may hide him.
bool IsFreeInHisView(engine::Vec3 place);

// A place near the player where an enemy has room and is seen, or nothing if there is none. There is a list
// of twelve places, and `turn` says with which of them the search begins. With different values, enemies who
// come at the same time don't all try the same place first.
std::optional<engine::Vec3> FreeSpotInHisView(int turn = 0);

}  // namespace Orvale
