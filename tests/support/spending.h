#pragma once

#include "tests/support/real_game.h"

namespace Orvale::test {

// What a sensible player does between two battles, as docs/balance.md tells it. Begins and ends on the map.
void SpendOnTheMap(RealGame& game);

}  // namespace Orvale::test
