#pragma once

#include <string>
#include <vector>

#include "engine/services/store.h"

namespace Orvale {

// Where the player can receive a product that he has bought. The Outbreak (the short-time event) is a second
// game beside the normal one, with money and goods of its own.
// - None: in the game in which he bought the product.
// - Normal_EventLiveOps: in the normal game, while live events run there, because a live event sells the
//   product.
enum class SpaceCondition { None = 0, Normal_EventLiveOps = 1 };

// Gives the player the goods for every order of the store. First, the goods and the order's number are
// written to the disk together. Only then is the order confirmed to the store. So nothing is lost or given
// twice if the process is killed in between, or if the store reports an order late, twice or after a restart
// of the game.
//
// Some orders have to wait, and are tried again every second:
// - An order for the Outbreak waits until the player is in the Outbreak.
// - An order for the normal game waits until he is in the normal game.
// - An order that belongs to no running purchase, such as one from an earlier run, waits until he is on the
//   map.
// - All orders wait while the game can't be saved.
class StoreOrders {
public:
    // Call this before the store is asked to sell something. It saves where the player bought the product,
    // because the order may come only after a restart. If Note returns false, this could not be saved, and
    // the purchase must not go on.
    static bool Note(const std::string& sku, SpaceCondition space);

    static void Take(const engine::StoreOrder& order);  // handles an order that the store reports
    // Handles all orders that the store knows. If the player has bought something on another device that can
    // be bought only once, he gets it here, too. Returns how many orders brought something new.
    static int Restore(const std::vector<engine::StoreOrder>& orders);
};

}  // namespace Orvale
