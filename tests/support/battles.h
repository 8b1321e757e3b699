#pragma once

#include <cstdint>
#include <functional>

#include "tests/support/real_game.h"

namespace Orvale::test {

struct Outcome {
    bool isWin = false;
    float seconds = 0;
    double health = 0;  // the share that is left
};

// Runs the battle that has begun until it is decided. `eachFrame` may watch or meddle.
Outcome RunBattle(RealGame& game, const std::function<void()>& eachFrame = {});
Outcome FightWithBot(RealGame& game, const std::function<void()>& eachFrame = {});
void LeaveResult(RealGame& game);  // waits for it, closes it, and goes to the map
void GiveUp(RealGame& game);       // through the pause screen to the map

// On the heap. Sanitizers have a heap of their own, of which this tells nothing.
std::int64_t BytesInUse();

#ifdef __SANITIZE_ADDRESS__
constexpr bool kIsSanitized = true;  // long tests play fewer rounds then
#else
constexpr bool kIsSanitized = false;
#endif

}  // namespace Orvale::test
