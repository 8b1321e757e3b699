#pragma once

#include "engine/core/describe.h"
#include "engine/core/ordered_map.h"

namespace Orvale {

struct ConfigCardRecord;

// A card that the player owns.
struct CardInfo {
    DESCRIBED_RECORD()
    bool NewOpen = false;    // no box has shown it yet
    bool NewSelect = false;  // he has not looked at it on the card screen
    int Level = 0;
    int Quantity = 0;  // spare copies, which pay for levels
};

using CardCollection = engine::OrderedMap<int, CardInfo>;  // by the card's id, in the order he got them

// A card that has gone from one level to another.
struct CardUpgrade {
    bool Awakens() const;

    const ConfigCardRecord* card = nullptr;
    CardInfo before, after;
};

}  // namespace Orvale
