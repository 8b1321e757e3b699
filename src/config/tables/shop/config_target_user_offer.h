#pragma once

#include <string>
#include <string_view>

#include "config/config_data_table.h"

// Offers that depend on what a player has done so far. Only code in src/unused/ asks for them.
namespace Orvale {

// Which players get which offer. A condition consists of comparisons with "&" between them, which must all be
// true: "install_day>=3&average_paid_amout>2.5". These names can be compared:
// - install_day: the days since the installation
// - last_purchased_day: the days since the last purchase
// - average_paid_amout: the average price of the player's purchases
// An empty condition is never true.
struct TargetUserTriggerRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string platform;  // "all", "android" or "ios"
    std::string usertype;  // "free" or "paid"
    std::string condition;
    int packid = 0;  // the pack that is offered
};

class ConfigTargetUserOfferTrigger : public VAzaveziru::GConfigDataTable<TargetUserTriggerRecord> {
public:
    int GetPackidOffer() const;  // the pack of the first row that fits the player; 0 if no row fits

    // The next three functions say whether this player fits the value of a column. "Flatform" means
    // "platform".
    static bool IsValidFlatform(std::string_view flatform);
    static bool IsValidUserType(std::string_view usertype);
    static bool IsValidCondition(std::string_view condition);
    // The next three functions say whether a single comparison is true for this player.
    static bool IsValidConditionInstallDay(std::string_view comparison);
    static bool IsValidConditionLastPurchasedDay(std::string_view comparison);
    static bool IsValidConditionAveragePaidAmount(std::string_view comparison);
};

struct OfferBaseOnGunRecord {
    DESCRIBED_RECORD()
    std::string gunhave;   // the player's best gun
    std::string gunoffer;  // the gun that he is offered
};

// A pack can contain "BestOffer" instead of a certain gun. This table says which gun that is.
class ConfigOfferBaseOnGun : public VAzaveziru::GConfigDataTable<OfferBaseOnGunRecord> {
public:
    std::string GetGunOfferBaseOnGunOwned() const;  // empty if there is no row for the player's best gun
};

}  // namespace Orvale
