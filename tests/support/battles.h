#pragma once

#include <cstdint>
#include <functional>

#include "tests/support/real_game.h"

namespace Orvale::test {

// How a battle ended.
struct Outcome {
    bool isWin = false;
    float seconds = 0;
    double health = 0;  // the share of the player's health that is left, from 0 to 1
};

// Runs the battle that has begun until it is won or lost. `eachFrame` is called in each frame, and may watch
// the battle or interfere with it. With FightWithBot, the game's own bot plays; with RunBattle nobody does.
Outcome RunBattle(RealGame& game, const std::function<void()>& eachFrame = {});
Outcome FightWithBot(RealGame& game, const std::function<void()>& eachFrame = {});
void LeaveResult(RealGame& game);  // waits for the result screen, closes it, and goes to the map
void GiveUp(RealGame& game);       // leaves the battle through the pause screen, and goes to the map

// The bytes that the program has allocated on the heap. A build with sanitizers uses another heap, which this
// number leaves out.
std::int64_t BytesInUse();

#ifdef __SANITIZE_ADDRESS__
constexpr bool kIsSanitized = true;  // a build with sanitizers is slow, so long tests play fewer rounds
#else
constexpr bool kIsSanitized = false;
#endif

}  // namespace Orvale::test
