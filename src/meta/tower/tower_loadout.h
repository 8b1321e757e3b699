#pragma once

#include "engine/core/describe.h"

namespace Orvale {

// Each floor of the tower must be fought with a certain gun. During the battle this struct keeps the guns
// that the player had in his two slots before. They are saved, so he gets them back on the map, even if the
// process ended during the battle.
struct TowerLoadout {
    DESCRIBED_RECORD()
    // Puts the gun of the floor into the first slot. The second slot keeps its gun. If it was empty, or had
    // the same gun, it gets the gun from the first slot.
    static void Lend(int gun);
    static void GiveBack();  // does nothing if Lend was not called before

    int CacheEquip1 = 0, CacheEquip2 = 0;  // the guns of the first and the second slot; 0 for an empty slot
};

}  // namespace Orvale
