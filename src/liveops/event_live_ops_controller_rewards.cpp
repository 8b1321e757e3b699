/*
 * Describes what a step, a watched ad or a bought product gives as an EventOffer, and pays it out
 * in two stages. Take adds the prizes to OwedPrizes, updates the event's progress and saves, while
 * Present hands the prizes over and refreshes the step screen. Direct trades and ads run both
 * stages in turn. For purchases, ClaimIAP does the first and the callback given to the payment
 * controller does the second. Offers noted under a product's sku or an event's name link the start
 * of a payment or ad to its end.
 */
#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/shop/config_sku.h"
#include "engine/core/log.h"
#include "game/trade.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/event_prize.h"
#include "liveops/step_up/elo_step_up_purchase_object.h"
#include "liveops/step_up/elo_step_up_purchase_view.h"
#include "liveops/wheel_of_fortune/elo_wheel_of_fortune_controller.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "shop/payment_controller.h"
#include "ui/top_persistent_hud.h"

// Lucky wheels and steps, and what events sell. A reward is owed in the step that pays for it, and then
// handed over.
namespace Orvale {

namespace {

using StepUpData = EventLiveOpsStepUpPurchaseData;

void ShowStepTaken() {
    if (const auto& screen = ELO_StepUpPurchaseView::Instance) screen->Refresh();
}

}  // namespace

// Only reports and records the reward, and hands nothing over. An ID that is already in
// ListIDCollected ends the call, so a repeated call neither tracks nor saves it twice.
void EventLiveOpsController::GetLuckyWheelReward(const ConfigELOLuckyWheelDetailRecord& reward) {
    auto* const data = CurrentProgress<EventLiveOpsLuckyWheelData>();
    if (!data || std::ranges::count(data->ListIDCollected, reward.ID) > 0) return;
    AppsflyerEventTracking::TrackGetRewardEventSpin(reward);
    data->ListIDCollected.push_back(reward.ID);
    Save();
}

// ---- Steps

EventOffer EventLiveOpsController::StepOffer(const std::string& eventName, int step) {
    EventOffer offer{.EventName = eventName, .Step = step};
    const auto* const tables = ConfigOf<ELOConfigStepUpPurchase>(eventName);
    const auto* const data = ProgressOf<StepUpData>(eventName);
    const auto* const row = tables ? tables->ConfigELOStepUpPurchaseItems->GetConfigById(step) : nullptr;
    // Without a table row or progress the offer keeps its names but has no prizes, which
    // GetStepUpPurchaseReward treats as not open.
    if (!row || !data) return offer;
    for (const auto* thing : tables->ConfigELOStepUpPurchaseItemDetail->GetConfigById(row->ItemDetail))
        offer.Prizes.push_back(EventPrize::Of(thing->Type, thing->Val, thing->Amount,
                                              EventPrize::kStepUpPurchase, data->MaxBattleCompleted));
    return offer;
}

bool EventLiveOpsController::GetStepUpPurchaseReward(int step, engine::Vec3 from, const Price& price) {
    const EventOffer offer = StepOffer(CurEventName, step);
    // Looks the progress up anew whenever the trade asks, and refuses a step that is already
    // collected.
    const auto isOpen = [&] {
        const auto* const data = CurrentProgress<StepUpData>();
        return data && !offer.Prizes.empty() && std::ranges::count(data->ListIDCollected, step) == 0;
    };
    const bool isTaken =
        Trade{.price = price, .reason = TradeFeature::ELO_StepUpPurchase, .allowed = isOpen}.Make(
            [&] { Take(offer); });
    if (isTaken) Present(offer, from);
    return isTaken;
}

// The prizes and tickets are added even if the step is already in ListIDCollected. Only the
// listing and the tracking are limited to once per step.
void EventLiveOpsController::Take(const EventOffer& offer) {
    for (const Prize& prize : offer.Prizes) OwedPrizes::Add(prize);
    if (offer.Tickets > 0)
        ELOWheelOfFortuneController::AddTicket(ProgressOf<EventLiveOpsWheelOfFortuneData>(offer.EventName),
                                               offer.Tickets);
    if (auto* const data = ProgressOf<StepUpData>(offer.EventName);
        data && std::ranges::count(data->ListIDCollected, offer.Step) == 0) {
        data->ListIDCollected.push_back(offer.Step);
        if (const auto* const tables = ConfigOf<ELOConfigStepUpPurchase>(offer.EventName))
            AppsflyerEventTracking::TrackGetRewardEventSUP(
                *tables->ConfigELOStepUpPurchaseItems->GetConfigById(offer.Step),
                engine::ToText(tables->ELO_StepUpPurchaseObject->Form));
    }
    Save();
}

void EventLiveOpsController::Present(const EventOffer& offer, engine::Vec3 from) {
    OwedPrizes::HandOver(offer.Prizes, from);
    ShowStepTaken();
}

// ---- Steps for an ad

void EventLiveOpsController::OnStartWatchAds(int step) {
    auto* const data = CurrentProgress<StepUpData>();
    if (!data) return;
    // TakeStepOfAd needs both this step and the noted offer. The note is stored under the event's
    // name, because an ad has no sku.
    data->IDRewardAds = step;
    StepOffer(CurEventName, step).Note(CurEventName);
    Save();
}

void EventLiveOpsController::OnEndWatchAds(engine::Vec3 from) {
    if (auto* const data = CurrentProgress<StepUpData>()) TakeStepOfAd(*data, from);
}

// Pays out steps whose ad was started but whose IDRewardAds was never cleared, in all step events
// and not just the current one. Without the top bar, the prizes start from a default position.
void EventLiveOpsController::ReclaimWatchAds() {
    if (!Instance) return;
    const auto& bar = TopPersistentHUD::Instance();
    for (StepUpData* const data : Instance->ProgressOfAll<StepUpData>())
        Instance->TakeStepOfAd(*data, bar ? bar->Position() : engine::Vec3());
}

void EventLiveOpsController::TakeStepOfAd(StepUpData& data, engine::Vec3 from) {
    const auto offer = EventOffer::Noted(data.EventName);
    if (data.IDRewardAds == StepUpData::kNoStep || !offer) return;
    Trade{}.Make([&] {
        // Cleared before Take, because Take ends with Save: otherwise the saved progress would
        // still name the step and ReclaimWatchAds would pay it again. After an ad for step 3, a
        // second call finds kNoStep and returns.
        data.IDRewardAds = StepUpData::kNoStep;
        EventOffer::Strike(data.EventName);
        Take(*offer);
    });
    Present(*offer, from);
}

// ---- What events sell

void EventLiveOpsController::Purchase(const std::string& sku, float price, const EventOffer& offer,
                                      engine::Vec3 from) {
    // Noted before the payment starts, so that ClaimIAP can find the offer by its sku. The
    // callback below only presents the prizes and adds none.
    offer.Note(sku);
    PaymentController::purchaseItemClick(
        sku, price, [offer, from] { Present(offer, from); }, SpaceCondition::Normal_EventLiveOps);
}

// Without a note it was bought on another device: then an event that runs has to know it.
std::optional<EventOffer> EventLiveOpsController::OfferOf(const std::string& sku) {
    if (const auto noted = EventOffer::Noted(sku)) return noted;
    for (const Record& event : ListEventLiveOpsActivated) {
        if (const auto* const steps = ConfigOf<ELOConfigStepUpPurchase>(event.EventName))
            if (const auto* const step = steps->ConfigELOStepUpPurchaseItems->GetConfigBySKU(sku))
                return StepOffer(event.EventName, step->ID);
        // A pack with a Value of 5 becomes an offer of 5 tickets without prizes, which Take passes
        // to AddTicket.
        if (const auto* const wheel = ConfigOf<ELOConfigWheelOfFortune>(event.EventName))
            if (const auto* const pack = wheel->ConfigELOEventTicketPack->GetConfigBySku(sku))
                return EventOffer{.EventName = event.EventName, .Tickets = pack->Value};
    }
    return std::nullopt;
}

bool EventLiveOpsController::KnowsProduct(const std::string& sku) {
    return Instance && Instance->OfferOf(sku).has_value();
}

void EventLiveOpsController::ClaimIAP(const std::string& sku) {
    const auto offer = Instance ? Instance->OfferOf(sku) : std::nullopt;
    if (!offer) return engine::log::Error("No event knows what " + sku + " gives");
    engine::log::Info("Claim IAP Step Up Purchase " + sku);
    // The offer was copied out above, so the note can go before Take saves. An unknown sku returns
    // earlier and changes nothing.
    EventOffer::Strike(sku);
    Instance->Take(*offer);
}

}  // namespace Orvale
