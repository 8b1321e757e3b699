#pragma once

#include <string>
#include <string_view>

#include "config/config_data_table.h"

// Offers for players of some kind.
namespace Orvale {

// Who gets an offer. A condition joins comparisons of "install_day", "last_purchased_day" (days since then)
// and "average_paid_amout" by "&": "install_day>=3&average_paid_amout>2.5". An empty one never holds.
struct TargetUserTriggerRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string platform;  // "all", "android" or "ios"
    std::string usertype;  // "free" or "paid"
    std::string condition;
    int packid = 0;  // the offer
};

class ConfigTargetUserOfferTrigger : public VAzaveziru::GConfigDataTable<TargetUserTriggerRecord> {
public:
    int GetPackidOffer() const;  // the first one that this player gets; 0 without one

    static bool IsValidFlatform(std::string_view flatform);
    static bool IsValidUserType(std::string_view usertype);
    static bool IsValidCondition(std::string_view condition);
    static bool IsValidConditionInstallDay(std::string_view comparison);
    static bool IsValidConditionLastPurchasedDay(std::string_view comparison);
    static bool IsValidConditionAveragePaidAmount(std::string_view comparison);
};

// The gun that stands for "BestOffer" in a pack, by the best one that the player has.
struct OfferBaseOnGunRecord {
    DESCRIBED_RECORD()
    std::string gunhave;
    std::string gunoffer;
};

class ConfigOfferBaseOnGun : public VAzaveziru::GConfigDataTable<OfferBaseOnGunRecord> {
public:
    std::string GetGunOfferBaseOnGunOwned() const;  // empty without one
};

}  // namespace Orvale
