#pragma once

#include <functional>
#include <string>
#include <vector>

#include "tests/support/real_game.h"

namespace Orvale::test {

// Plays a new player's first two battles with their lessons, up to the first frame of the third battle.
void PlayTutorial(RealGame& game);

// Taps once where the game asks the player to tap: on the message of the guide (the person who explains the
// game), or in the middle of the spotlight around a control. The result is "guide" or the name of the
// control, or empty if the game waits for no such tap.
std::string TapWherePointed(RealGame& game);

// Plays all introductions of features that are due, and ends on the map. The result lists what was tapped, in
// order. Some introductions lead into a battle. `fight` has to play this battle to its end and to leave the
// result screen; without `fight` the player gives the battle up.
std::vector<std::string> FollowGuide(RealGame& game, const std::function<void()>& fight = {});

// Claims the daily gift on the map. The result is false if there is none today.
bool ClaimDailyGift(RealGame& game);

}  // namespace Orvale::test
