#pragma once

#include "tests/support/real_game.h"

namespace Orvale::test {

// Spends the player's cash between two battles as a sensible player would: on levels for his guns, and on a
// new gun when it is not dearer than the next level (docs/balance.md). The game must be on the map, and is
// there again at the end.
void SpendOnTheMap(RealGame& game);

}  // namespace Orvale::test
