#pragma once

namespace Orvale {

// The main mission that the player lost last. Back on the map its card opens by itself, and until he has won
// it, it leads him to more power before the start.
struct LostMission {
    static void Note(int mission, bool isWin);
    static bool Is(int mission);
    static int TakeForMap();  // once after each loss, else 0
};

}  // namespace Orvale
