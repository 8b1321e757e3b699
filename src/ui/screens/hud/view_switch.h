#pragma once

#include <span>

// Where the switch button turns the player. All angles are yaws in degrees.
namespace Orvale::ViewSwitch {

// On a map that goes round: the next stop that is clearly to the left.
float NextStopToTheLeft(float yaw, std::span<const int> stops);
// At a stand point with two sides, which may lie beyond 360. Exactly in the middle, the yaw stays.
float OtherSide(float yaw, float left, float middle, float right);

}  // namespace Orvale::ViewSwitch
