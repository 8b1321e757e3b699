#pragma once

#include <optional>
#include <string>
#include <vector>

#include "meta/boxes/owed_prizes.h"

namespace Orvale {

// What the player gets when he has watched an ad of an event, or has bought one of its products. The offer is
// saved before the ad or the purchase begins. The payment may be confirmed only after a restart, when the
// event is over and its tables are gone.
struct EventOffer {
    DESCRIBED_RECORD()
    // `key` is the store's name of the product, or the name of the event that shows the ad.
    static std::optional<EventOffer> Noted(const std::string& key);  // what Note has saved, if anything
    static void Forget(const std::string& key);
    void Note(const std::string& key) const;  // saves this offer

    std::string EventName;
    int Step = -1;    // for a series of steps: the step that is paid; -1 in other events
    int Tickets = 0;  // for a wheel of fortune: the tickets that the player gets
    std::vector<Prize> Prizes;
};

}  // namespace Orvale
