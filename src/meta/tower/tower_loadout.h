#pragma once

#include "engine/core/describe.h"

namespace Orvale {

// The player's own guns while a floor is fought with the one that it asks for. They are stored, so he has
// them back on the next map however the battle or the process ends.
struct TowerLoadout {
    DESCRIBED_RECORD()
    static void Lend(int gun);  // into the first slot; the second keeps another of his own
    static void GiveBack();     // nothing happens when none is lent

    int CacheEquip1 = 0, CacheEquip2 = 0;  // 0: the slot was empty
};

}  // namespace Orvale
