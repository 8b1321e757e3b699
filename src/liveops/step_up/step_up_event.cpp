#include "liveops/step_up/step_up_event.h"

#include "core/is_one_of.h"
#include "engine/ui/palette.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/event_prize.h"
#include "liveops/step_up/elo_step_up_purchase_view.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/top_persistent_hud.h"

namespace Orvale {

using StepUp = ELOStepUpPurchaseController;
using StepUpData = EventLiveOpsStepUpPurchaseData;

DESCRIBE(EventLiveOpsStepUpPurchaseData, ListIDCollected, IDRewardAds)

namespace {

// "Form1" or "Form2", for analytics
std::string FormOf(const ELOConfigStepUpPurchase& tables) {
    return engine::ToText(tables.ELO_StepUpPurchaseObject->Form);
}

const bool isStepUpRegistered = EventKind::Register(
    {.id = EventID::EVENT_STEP_UP_PURCHASE,
     .titles = {102521},  // "Step by Step"
     .picture = "Icons/Events/StepUp",
     .colour = engine::Palette::Ember,
     .screen = Screen_ELO_StepUpPurchaseView::DescribedType,
     .progress = StepUpData::DescribedType,
     .tables = EventKind::Load<ELOConfigStepUpPurchase>,
     .skins = EventKind::Skins::ExclusiveLater,  // after the event, the shop sells its skins
     .trackEnter = [] {
         AppsflyerEventTracking::TrackEnterEventSUP(
             FormOf(*EventLiveOpsController::CurrentConfig<ELOConfigStepUpPurchase>()));
     }});

// Gives the rewards of the step for which the player has watched an ad. The rewards were noted before the ad
// began, because the event can end during the ad.
void TakeStepOfAd(StepUpData& data, engine::Vec3 from) {
    const std::optional<EventOffer> offer = EventOffer::Noted(data.EventName);
    if (data.IDRewardAds == StepUpData::kNoStep || !offer) return;
    Trade{}.Make([&] {
        data.IDRewardAds = StepUpData::kNoStep;
        EventOffer::Forget(data.EventName);
        EventLiveOpsController::Instance->Take(*offer);
    });
    StepUp::Present(*offer, from);
}

}  // namespace

// ---- Answers from the event's tables

ELOConfig::Share ELOConfigStepUpPurchase::Progress(const EventLiveOpsSingleData& data) const {
    return {std::ssize(static_cast<const StepUpData&>(data).ListIDCollected),
            ConfigELOStepUpPurchaseItems->count()};
}

std::optional<EventOffer> ELOConfigStepUpPurchase::OfferOf(const std::string& eventName,
                                                           const std::string& sku) const {
    const auto* const step = ConfigELOStepUpPurchaseItems->GetConfigBySKU(sku);
    return step ? std::optional(StepUp::StepOffer(eventName, step->ID)) : std::nullopt;
}

// ---- Taking steps

EventOffer ELOStepUpPurchaseController::StepOffer(const std::string& eventName, int step) {
    EventOffer offer{.EventName = eventName, .Step = step};
    EventLiveOpsController& events = *EventLiveOpsController::Instance;
    const auto* const tables = events.ConfigOf<ELOConfigStepUpPurchase>(eventName);
    const auto* const data = events.ProgressOf<StepUpData>(eventName);
    const auto* const row = tables ? tables->ConfigELOStepUpPurchaseItems->GetConfigById(step) : nullptr;
    if (!row || !data) return offer;
    // If the player already owns a skin, he gets gold in its place: usually 100, but for a step that costs
    // gold, its price. A step that he has taken goes on to show its skin, though he owns it now.
    EventTerms terms = EventPrize::kStepUpPurchase;
    if (row->ELO_SUPItemType == ELO_SUPItemType::Gold)
        terms.goldForOwnedSkin = engine::RoundToInt(row->Amount);
    if (IsOneOf(step, data->ListIDCollected)) terms.goldForOwnedSkin = 0;  // 0 keeps the skin
    // `MaxBattleCompleted` decides how much cash the player gets.
    for (const auto* reward : tables->ConfigELOStepUpPurchaseItemDetail->GetConfigById(row->ItemDetail))
        offer.Prizes.push_back(
            EventPrize::Of(reward->Type, reward->Val, reward->Amount, terms, data->MaxBattleCompleted));
    return offer;
}

bool ELOStepUpPurchaseController::GetStepUpPurchaseReward(int step, engine::Vec3 from, const Price& price) {
    const EventOffer offer = StepOffer(EventLiveOpsController::Instance->CurEventName, step);
    // This doesn't check the order and the days of the steps. Only the button of the open step can be
    // pressed.
    const auto isOpen = [&] {
        const auto* const data = EventLiveOpsController::CurrentProgress<StepUpData>();
        return data && !offer.Prizes.empty() && !IsOneOf(step, data->ListIDCollected);
    };
    const bool isTaken =
        Trade{.price = price, .reason = TradeFeature::ELO_StepUpPurchase, .allowed = isOpen}.Make(
            [&] { EventLiveOpsController::Instance->Take(offer); });
    if (isTaken) Present(offer, from);
    return isTaken;
}

void EventLiveOpsStepUpPurchaseData::Take(const EventOffer& offer) {
    if (IsOneOf(offer.Step, ListIDCollected)) return;
    ListIDCollected.push_back(offer.Step);
    if (const auto* const tables =
            EventLiveOpsController::Instance->ConfigOf<ELOConfigStepUpPurchase>(EventName))
        AppsflyerEventTracking::TrackGetRewardEventSUP(
            *tables->ConfigELOStepUpPurchaseItems->GetConfigById(offer.Step), FormOf(*tables));
}

void ELOStepUpPurchaseController::Present(const EventOffer& offer, engine::Vec3 from) {
    OwedPrizes::HandOver(offer.Prizes, from);
    if (const auto& screen = ELO_StepUpPurchaseView::Instance) screen->Refresh();
}

// ---- Steps that cost an ad

void ELOStepUpPurchaseController::OnStartWatchAds(int step) {
    auto* const data = EventLiveOpsController::CurrentProgress<StepUpData>();
    if (!data) return;
    data->IDRewardAds = step;
    StepOffer(data->EventName, step).Note(data->EventName);
    EventLiveOpsController::Save();
}

void ELOStepUpPurchaseController::OnEndWatchAds(engine::Vec3 from) {
    if (auto* const data = EventLiveOpsController::CurrentProgress<StepUpData>()) TakeStepOfAd(*data, from);
}

void ELOStepUpPurchaseController::ReclaimWatchAds() {
    if (!EventLiveOpsController::Instance) return;
    const auto& bar = TopPersistentHUD::Instance();
    for (StepUpData* const data : EventLiveOpsController::Instance->ProgressOfAll<StepUpData>())
        TakeStepOfAd(*data, bar ? bar->Position() : engine::Vec3());
}

}  // namespace Orvale
