#pragma once

namespace Orvale {

// The main mission that the player lost last. On the way back its card opens by itself, and shows him the way
// up first, until he has won it.
struct LostMission {
    static void Note(int mission, bool isWin);
    static bool Is(int mission);
    static int TakeForMap();  // once after each loss, else 0
};

}  // namespace Orvale
