/*
 * Connects the wheel of fortune to the code for live events. A static variable registers the
 * event's screen, progress type, tables and callbacks under its ID. From then on control comes in
 * through the callbacks and the overridden functions: BeginQuests prepares the quest counters,
 * OfferOf turns a bought sku into an offer, and Take puts the offer's tickets into the player's
 * progress.
 */
#include "liveops/wheel_of_fortune/wheel_of_fortune_event.h"

#include <numeric>

#include "engine/ui/palette.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/wheel_of_fortune/elo_wheel_of_fortune_controller.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "terms/quest_type.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

DESCRIBE(EventLiveOpsWheelOfFortuneData, SpinHistory, RemainTicket, QuestProgress, QuestMilestone)

// Begins the quests of all running wheels, so that the player's actions count also before he first opens the
// wheel. Quests for logins are left out, because they begin with 1 when the player next logs in (Counter).
static void BeginQuests() {
    EventLiveOpsController& events = *EventLiveOpsController::Instance;
    for (const auto& event : events.ListEventLiveOpsActivated) {
        auto* const wheel = events.ProgressOf<EventLiveOpsWheelOfFortuneData>(event.EventName);
        const auto* const tables = events.ConfigOf<ELOConfigWheelOfFortune>(event.EventName);
        // An event that has no wheel progress or no wheel tables is passed over, and the loop goes
        // on with the next one.
        if (!wheel || !tables) continue;
        // try_emplace adds only missing quests, so this can run again at any time: a quest at 7
        // stays at 7, and a new one starts at 0.
        for (const auto* quest : *tables->ConfigELOQuest)
            if (quest->questType != engine::Index(DailyQuestType::Login))
                wheel->QuestProgress.try_emplace(quest->questType, 0);
    }
}

// The variable exists for its initialiser, which makes the call during static initialisation.
static const bool isWheelOfFortuneRegistered =
    EventKind::Register({.id = EventID::EVENT_WHEEL_OF_FORTUNE,
                         .titles = {102395},  // "Wheel of Fortune"
                         .picture = "Icons/Events/Fortune",
                         .colour = engine::Palette::Gold,
                         .screen = Screen_ELO_WheelOfFortuneView::DescribedType,
                         .progress = EventLiveOpsWheelOfFortuneData::DescribedType,
                         .tables = EventKind::Load<ELOConfigWheelOfFortune>,
                         .trackEnter = AppsflyerEventTracking::TrackEnterEventWheelOfFortune,
                         .announce = BeginQuests});  // runs whenever the map finds events

// `data` must be the progress of a wheel, because static_cast doesn't check it. With capacities 1,
// 5 and 10 and wins 0, 2 and 3, the share is 5 of 16.
ELOConfig::Share ELOConfigWheelOfFortune::Progress(const EventLiveOpsSingleData& data) const {
    const auto& won = static_cast<const EventLiveOpsWheelOfFortuneData&>(data).SpinHistory;
    int all = 0;
    for (const auto* slot : *ConfigELOWheelOfFortuneDetail) all += slot->Capacity;
    return {std::accumulate(won.begin(), won.end(), 0), all};
}

std::optional<EventOffer> ELOConfigWheelOfFortune::OfferOf(const std::string& eventName,
                                                           const std::string& sku) const {
    // A sku that isn't in this wheel's ticket packs gives an empty result, not an offer with 0
    // tickets.
    const auto* const pack = ConfigELOEventTicketPack->GetConfigBySku(sku);
    if (!pack) return {};
    return EventOffer{.EventName = eventName, .Tickets = pack->Value};
}

void EventLiveOpsWheelOfFortuneData::Take(const EventOffer& offer) {
    ELOWheelOfFortuneController::AddTicket(this, offer.Tickets);
}

}  // namespace Orvale
