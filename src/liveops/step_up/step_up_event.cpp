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

std::string FormOf(const ELOConfigStepUpPurchase& tables) {
    return engine::ToText(tables.ELO_StepUpPurchaseObject->Form);
}

const bool isStepUpRegistered =
    EventKind::Register({.id = EventID::EVENT_STEP_UP_PURCHASE,
                         .titles = {102521},
                         .picture = "Icons/Events/StepUp",
                         .colour = engine::Palette::Ember,
                         .screen = Screen_ELO_StepUpPurchaseView::DescribedType,
                         .progress = StepUpData::DescribedType,
                         .tables = EventKind::Load<ELOConfigStepUpPurchase>,
                         .skins = EventKind::Skins::ExclusiveLater,
                         .trackEnter = [] {
                             AppsflyerEventTracking::TrackEnterEventSUP(
                                 FormOf(*EventLiveOpsController::CurrentConfig<ELOConfigStepUpPurchase>()));
                         }});

void TakeStepOfAd(StepUpData& data, engine::Vec3 from) {
    const auto offer = EventOffer::Noted(data.EventName);
    if (data.IDRewardAds == StepUpData::kNoStep || !offer) return;
    Trade{}.Make([&] {
        data.IDRewardAds = StepUpData::kNoStep;
        EventOffer::Strike(data.EventName);
        EventLiveOpsController::Instance->Take(*offer);
    });
    StepUp::Present(*offer, from);
}

}  // namespace

// ---- What its tables tell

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
    const EventLiveOpsController& events = *EventLiveOpsController::Instance;
    const auto* const tables = events.ConfigOf<ELOConfigStepUpPurchase>(eventName);
    const auto* const data = EventLiveOpsController::Instance->ProgressOf<StepUpData>(eventName);
    const auto* const row = tables ? tables->ConfigELOStepUpPurchaseItems->GetConfigById(step) : nullptr;
    if (!row || !data) return offer;
    // For a skin that he has he gets his gold back. One that he took here stays a skin.
    EventTerms terms = EventPrize::kStepUpPurchase;
    if (row->ELO_SUPItemType == ELO_SUPItemType::Gold)
        terms.goldForOwnedSkin = engine::RoundToInt(row->Amount);
    if (IsOneOf(step, data->ListIDCollected)) terms.goldForOwnedSkin = 0;
    for (const auto* thing : tables->ConfigELOStepUpPurchaseItemDetail->GetConfigById(row->ItemDetail))
        offer.Prizes.push_back(
            EventPrize::Of(thing->Type, thing->Val, thing->Amount, terms, data->MaxBattleCompleted));
    return offer;
}

bool ELOStepUpPurchaseController::GetStepUpPurchaseReward(int step, engine::Vec3 from, const Price& price) {
    const EventOffer offer = StepOffer(EventLiveOpsController::Instance->CurEventName, step);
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

// ---- For an ad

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
