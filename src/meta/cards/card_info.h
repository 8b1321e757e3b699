#pragma once

#include "engine/core/describe.h"
#include "engine/core/ordered_map.h"

namespace Orvale {

struct ConfigCardRecord;

// A card that the player owns.
struct CardInfo {
    DESCRIBED_RECORD()
    bool NewOpen = false;    // true until the popup of a box has shown this card
    bool NewSelect = false;  // true until the player has looked at this card on the card screen
    int Level = 0;
    int Quantity = 0;  // further copies of the card, which pay for its next levels
};

// The keys are the cards' ids. The cards are in the order in which the player got them.
using CardCollection = engine::OrderedMap<int, CardInfo>;

// A card that has gone from one level to another.
struct CardUpgrade {
    bool Awakens() const;  // whether the card gets its second effect with this upgrade, or makes it stronger

    const ConfigCardRecord* card = nullptr;
    CardInfo before, after;
};

}  // namespace Orvale
