#pragma once

#include <string>
#include <string_view>
#include <utility>

#include "shop/config_one_time_offer.h"
#include "shop/purchase_rewards.h"

namespace Orvale {

// A flash sale of cash, once a run, for players who have bought before. Its two packs cost about what they
// are used to paying. Its numbers are in assets/Utils/OneTimeOffer.json.
class OneTimeOfferController {
public:
    using Record = ConfigOneTimeOfferRecord;

    static const ConfigOneTimeOffer& Config();
    static void CheckShowOneTimeOffer();  // whenever the map shows
    static void TriggerPopup();           // for developers: at once

    static std::pair<Record, Record> GetOfferRecord();   // the packs for this player
    static const Record* OfferOf(std::string_view sku);  // none for other products
    static PurchaseRewards OnPurchaseComplete(std::string_view sku);
};

}  // namespace Orvale
