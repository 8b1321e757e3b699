#pragma once

#include <optional>
#include <string>
#include <vector>

#include "meta/boxes/owed_prizes.h"

namespace Orvale {

// What a step or a pack of an event gives. It is noted before an ad or a purchase begins, as either may end
// in another run, without the event's tables, or when the event is over.
struct EventOffer {
    DESCRIBED_RECORD()
    // `key` is the product, or the event whose ad runs.
    static std::optional<EventOffer> Noted(const std::string& key);
    static void Forget(const std::string& key);
    void Note(const std::string& key) const;

    std::string EventName;
    int Step = -1;    // of a step-up purchase
    int Tickets = 0;  // for a wheel of fortune
    std::vector<Prize> Prizes;
};

}  // namespace Orvale
