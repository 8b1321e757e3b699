#pragma once

#include <string>

#include "engine/core/describe.h"
#include "engine/core/ordered_map.h"

namespace Orvale {

// A card in the form that analytics get.
struct CardInfoTracking {
    DESCRIBED_RECORD()
    int cardId = 0, cardLevel = 0, cardQuantity = 0;  // level -1 for copies that are spent
};

// The box from which the player got cards.
struct BoxInfoTracking {
    DESCRIBED_RECORD()
    std::string boxType, location;
    // The milestone that the player has reached against the raid's boss. -1 for a box from elsewhere.
    int mileStone = -1;
};

// Reports to analytics which cards the player gets, and which copies he spends on levels.
namespace CardTracking {

std::string OwnedCards();  // all cards of the player, as JSON
// `cards` says how many copies of each card id the player gets.
void TrackCardEarn(const engine::OrderedMap<int, int>& cards, const BoxInfoTracking& box);
void TrackCardSpend(int cardId, int copies);

}  // namespace CardTracking

}  // namespace Orvale
