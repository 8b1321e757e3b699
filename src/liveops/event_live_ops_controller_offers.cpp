#include "engine/core/log.h"
#include "game/trade.h"
#include "liveops/event_live_ops_controller.h"
#include "shop/payment_controller.h"

// Gives the player what an event offers for real money or for an ad. The trade that confirms the payment adds
// the prizes to OwedPrizes, and the game hands them over afterwards.
namespace Orvale {

void EventLiveOpsController::Purchase(const std::string& sku, float price, const EventOffer& offer,
                                      std::function<void()> onPaid) {
    if (!Instance->IsOn(offer.EventName)) return TellThatItIsOver();
    offer.Note(sku);  // the payment may arrive when the event and its tables are gone
    // The last argument says that the player gets the product in his normal game, and not while he is in the
    // Outbreak.
    PaymentController::purchaseItemClick(sku, price, std::move(onPaid), SpaceCondition::Normal_EventLiveOps);
}

// Finds out what the product contains. Usually the offer was saved on this device before the purchase.
// Tickets are of use only in the event that sold them. If this event is over, the tickets are for the event
// of the same kind that runs now, or wait until there is one. If no offer was saved, the player has bought
// the product on another device, and the tables of a running event have to contain it.
std::optional<EventOffer> EventLiveOpsController::OfferOf(const std::string& sku) {
    if (auto offer = EventOffer::Noted(sku)) {
        if (offer->Tickets == 0 || IsOn(offer->EventName)) return offer;
        const SingleData* const endedEvent = GetEventLiveOpsSingleData(offer->EventName);
        const Record* const nextEvent =
            endedEvent ? GetActivatedConfigEventLiveOpsRecord(endedEvent->EventLiveOpsType) : nullptr;
        if (!nextEvent) return std::nullopt;
        offer->EventName = nextEvent->EventName;
        return offer;
    }
    for (const Record& event : ListEventLiveOpsActivated)
        if (const ELOConfig* const config = GetELOConfig(event.EventName))
            if (const auto offer = config->OfferOf(event.EventName, sku)) return offer;
    return std::nullopt;
}

bool EventLiveOpsController::KnowsProduct(const std::string& sku) {
    return Instance && Instance->OfferOf(sku).has_value();
}

int EventLiveOpsController::WhyProductWaits() {
    constexpr int kWaitsForNextText = 10698;
    const bool areEventsKnown =
        Instance && (Instance->IsActivated() || Instance->CurMyState == MyState::WatingToNextEvent);
    return areEventsKnown ? kWaitsForNextText : 0;
}

void EventLiveOpsController::ClaimIAP(const std::string& sku) {
    const auto offer = Instance ? Instance->OfferOf(sku) : std::nullopt;
    if (!offer) return engine::log::Error("No event knows the content of " + sku + "");
    // The message names the series of steps ("Step Up"), but is written for the products of all kinds of
    // events.
    engine::log::Info("Claim IAP Step Up Purchase " + sku);
    EventOffer::Forget(sku);
    Instance->Take(*offer);  // inside of the trade that store_orders.cpp has begun
}

void EventLiveOpsController::Take(const EventOffer& offer) {
    for (const Prize& prize : offer.Prizes) OwedPrizes::Add(prize);
    if (auto* const data = GetEventLiveOpsSingleData(offer.EventName))
        data->Take(offer);
    else
        engine::log::Warning("There is no progress of " + offer.EventName);
    Save();
}

}  // namespace Orvale
