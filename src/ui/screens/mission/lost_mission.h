#pragma once

namespace Orvale {

// Remembers the player's last battle of the campaign, if he lost it. When he is back on the map, the card of
// this mission opens by itself. Until his next battle of the campaign, the card recommends to get more power.
struct LostMission {
    static void Note(int mission, bool isWin);  // called after each battle of the campaign
    static bool Is(int mission);                // whether this is the mission that the player lost
    // The mission whose card the map has to open, or 0. After a defeat, only the first call returns the
    // mission.
    static int TakeForMap();
};

}  // namespace Orvale
