#pragma once

#include "tests/support/arena.h"

namespace Orvale::test {

// A boss ends the first blow of his life: what breaks the others is tried after it.
inline void AwaitFirstBlow(Arena& game) {
    game.RunUntil([&] { return game.Player().CurrentHpRate() < 1; }, "the first blow", 60);
    game.Player().SetCurHP(game.Player().maxHP());
}

}  // namespace Orvale::test
