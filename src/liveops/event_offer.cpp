#include "liveops/event_offer.h"

#include <map>

#include "game/save/stored_value.h"

namespace Orvale {

DESCRIBE(EventOffer, EventName, Step, Tickets, Prizes)

namespace {
// The saved offers. Each has the key that was passed to the function Note. `Space::Normal`: the offers belong
// to the normal game, not to the campaign of the Outbreak event.
constexpr StoredJson<std::map<std::string, EventOffer>> kOpenOffers{{{"elo_open_offers", Space::Normal}}};
}  // namespace

std::optional<EventOffer> EventOffer::Noted(const std::string& key) {
    const auto offers = kOpenOffers.Get();
    const auto found = offers.find(key);
    return found == offers.end() ? std::nullopt : std::optional(found->second);
}

void EventOffer::Note(const std::string& key) const {
    auto offers = kOpenOffers.Get();
    offers[key] = *this;
    kOpenOffers.Set(offers);
}

void EventOffer::Forget(const std::string& key) {
    auto offers = kOpenOffers.Get();
    if (offers.erase(key)) kOpenOffers.Set(offers);
}

}  // namespace Orvale
