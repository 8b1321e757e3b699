#pragma once

#include <string>

#include "engine/core/describe.h"
#include "engine/core/ordered_map.h"

namespace Orvale {

struct CardInfoTracking {
    DESCRIBED_RECORD()
    int cardId = 0, cardLevel = 0, cardQuantity = 0;
};

struct BoxInfoTracking {
    DESCRIBED_RECORD()
    std::string boxType, location;
    int mileStone = -1;
};

// What the analytics service is told of cards.
namespace CardTracking {

std::string OwnedCards();  // JSON
void TrackCardEarn(const engine::OrderedMap<int, int>& cards, const BoxInfoTracking& box);
void TrackCardSpend(int cardId, int copies);

}  // namespace CardTracking

}  // namespace Orvale
