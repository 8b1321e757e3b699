#pragma once

#include <functional>
#include <string>
#include <vector>

#include "tests/support/real_game.h"

namespace Orvale::test {

// A new player's first two battles, up to the first frame of the third.
void PlayTutorial(RealGame& game);

// Taps the guide's message, or the middle of the spotlight, once. Gives "guide" or the name of the control;
// empty when neither waits for a tap.
std::string TapWherePointed(RealGame& game);

// Plays all introductions that are due, going back to the map between them, and ends there. Gives what was
// tapped. Some lead into a battle, which `fight` takes to its result and back to the map; without it he gives
// up.
std::vector<std::string> FollowGuide(RealGame& game, const std::function<void()>& fight = {});

// On the map, by taps. False when none is due.
bool ClaimDailyGift(RealGame& game);

}  // namespace Orvale::test
