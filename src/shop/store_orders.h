#pragma once

#include <string>
#include <vector>

#include "engine/services/store.h"

namespace Orvale {

// Where a product may be handed out. What an event outside of the short-time event's space sells waits until
// the player is out of that space.
enum class SpaceCondition { None = 0, Normal_EventLiveOps = 1 };

// The only way from an order to the goods. In one step, saved with one flush, the player gets them and the
// order's number is noted; only then is the order confirmed. So nothing is lost or doubled whenever the game
// is killed, and whatever the store tells late, twice or in another run.
//
// An order that can't be granted now waits: one of the short-time event until he is in its space again, one
// that nobody has asked for until he is on the map, and all while nothing can be saved.
class StoreOrders {
public:
    // What an order will need when it comes, perhaps in another run. False when the disk refuses it: buy
    // nothing.
    static bool Note(const std::string& sku, SpaceCondition space);

    static void Take(const engine::StoreOrder& order);
    // Also what he has bought for good, on another device say. Gives how many products were new here.
    static int Restore(const std::vector<engine::StoreOrder>& orders);
};

}  // namespace Orvale
