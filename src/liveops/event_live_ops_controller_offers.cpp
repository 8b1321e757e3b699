#include "engine/core/log.h"
#include "game/trade.h"
#include "liveops/event_live_ops_controller.h"
#include "shop/payment_controller.h"

// What events give for real money or an ad. It is owed in the step that pays for it, and then handed over.
namespace Orvale {

void EventLiveOpsController::Purchase(const std::string& sku, float price, const EventOffer& offer,
                                      std::function<void()> onPaid) {
    if (!Instance->IsOn(offer.EventName)) return TellThatItIsOver();
    offer.Note(sku);
    PaymentController::purchaseItemClick(sku, price, std::move(onPaid), SpaceCondition::Normal_EventLiveOps);
}

// Tickets count in one event alone: those for one that is over are for the next of its kind. Without a note
// it was bought on another device: then an event that runs has to know it.
std::optional<EventOffer> EventLiveOpsController::OfferOf(const std::string& sku) {
    if (auto noted = EventOffer::Noted(sku)) {
        if (noted->Tickets == 0 || IsOn(noted->EventName)) return noted;
        const SingleData* const over = GetEventLiveOpsSingleData(noted->EventName);
        const Record* const next =
            over ? GetActivatedConfigEventLiveOpsRecord(over->EventLiveOpsType) : nullptr;
        if (!next) return std::nullopt;
        noted->EventName = next->EventName;
        return noted;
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
    const bool isKnown =
        Instance && (Instance->IsActivated() || Instance->CurMyState == MyState::WatingToNextEvent);
    return isKnown ? kWaitsForNextText : 0;
}

void EventLiveOpsController::ClaimIAP(const std::string& sku) {
    const auto offer = Instance ? Instance->OfferOf(sku) : std::nullopt;
    if (!offer) return engine::log::Error("No event knows the content of " + sku + "");
    engine::log::Info("Claim IAP Step Up Purchase " + sku);
    EventOffer::Forget(sku);
    Instance->Take(*offer);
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
