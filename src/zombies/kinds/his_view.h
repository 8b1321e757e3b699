#pragma once

#include <optional>

#include "engine/math/vector.h"

// Who comes out of nowhere does so where the player looks.
namespace Orvale {

// The direction next to this one in which he can aim, with so many degrees to spare.
float WithinHisTurn(float yaw, float spare = 15);

// The ground so many degrees to the right of his aim.
engine::Vec3 BesideHisAim(float degrees, float metres);

// Whether he sees who breaks out there: nobody stands before it, and neither gun nor HUD hides it.
bool IsFreeInHisView(engine::Vec3 place);

// Such a place, if there is one. Another `turn` begins the search elsewhere.
std::optional<engine::Vec3> FreeSpotInHisView(int turn = 0);

}  // namespace Orvale
