#pragma once

#include <string>
#include <string_view>
#include <utility>

#include "shop/config_one_time_offer.h"
#include "shop/purchase_rewards.h"

namespace Orvale {

// The flash sale: a popup on the map with two packs of cash, for players who have bought something before. It
// comes at most once in each run of the game. The packs cost about as much as the player's first purchases
// did. assets/Utils/OneTimeOffer.json says when the sale comes and what it sells.
class OneTimeOfferController {
public:
    using Record = ConfigOneTimeOfferRecord;

    static const ConfigOneTimeOffer& Config();
    static void CheckShowOneTimeOffer();  // suggests the popup if it is due; the map calls this when it shows
    static void TriggerPopup();           // opens the popup even if it isn't due; for developers

    static std::pair<Record, Record> GetOfferRecord();   // the two packs for this player
    static const Record* OfferOf(std::string_view sku);  // null if the flash sale doesn't have this product
    static PurchaseRewards OnPurchaseComplete(std::string_view sku);  // gives the player the cash
};

}  // namespace Orvale
