#pragma once

#include <string>
#include <vector>

#include "tests/support/real_game.h"

namespace Orvale::test {

// Taps the guide's message, or the middle of the spotlight, once. Gives "guide" or the name of the control;
// empty when neither waits for a tap.
std::string TapWherePointed(RealGame& game);

// Plays all introductions that are due, going back to the map between them, and ends there. Gives what was
// tapped.
std::vector<std::string> FollowGuide(RealGame& game);

// On the map, by taps. False when none is due.
bool ClaimDailyGift(RealGame& game);

}  // namespace Orvale::test
