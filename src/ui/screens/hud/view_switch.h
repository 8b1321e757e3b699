#pragma once

#include <span>

// Where the switch button turns the player. All angles are yaws in degrees: 0 is north, and they grow to the
// right.
namespace Orvale::ViewSwitch {

// For a map on which the player can look in all directions: the nearest stop more than 15 degrees to his
// left. After the last stop the first one follows again.
float NextStopToTheLeft(float yaw, std::span<const int> stops);
// For a place with two sides: the side to which the player is not looking. `yaw` is between 0 and 360, but
// the other three can go on beyond 360 if the sides lie around north. A player who looks exactly
// at the middle is not turned.
float OtherSide(float yaw, float left, float middle, float right);

}  // namespace Orvale::ViewSwitch
