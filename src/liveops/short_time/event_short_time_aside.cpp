#include "liveops/short_time/event_short_time_aside.h"

#include <algorithm>

#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/save/save_walk.h"
#include "liveops/real_time_controller.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "liveops/short_time/event_short_time_energy_controller.h"
#include "meta/boosters/booster_manager.h"
#include "meta/cards/card_system_controller.h"
#include "shop/promotions/promotion_system.h"

namespace Orvale {

using engine::SettingsStore, engine::Value;

namespace {

// The kept events. Space::Normal means that the list belongs to the normal game, so Put doesn't delete it.
constexpr StoredText kAside{{"short_time_events_aside", Space::Normal}};

// Whether the key belongs to the event's space. With a few exceptions, such keys begin with "EST_". The value
// of PREF_CHEATTIME, by which a developer has moved the clock, belongs to no event.
bool IsOfEvent(std::string_view key) {
    using Outbreak = EventShortTimeController;
    return (key.starts_with("EST_") && key != RealTimeController::PREF_CHEATTIME) ||
           key == "cash_multiplier_begin_event" || key == Outbreak::StartEventPlayerGachaLevel.key.name ||
           key == Outbreak::StartEventPlayerGachaLevelInited.key.name;
}

// These features hold values of the event's space in memory. Clears them, so that the features read the
// settings store anew.
void Forget() {
    CardSystemController::Instance()->SetDicActiveCard({}, Space::Event);
    PromotionSystem::instance()->ClearEventPacks();
    BoosterManager::SetDicBooster({}, Space::Event);
    EventShortTimeEnergyController::instance()->EndEvent();
}

Value::List StoredEvents() {
    Value::List events;
    kAside.ReadJson([&](const Value& stored) { events = stored.AsList(); });
    return events;
}

void SetStoredEvents(Value::List events) { kAside.Set(Value(std::move(events)).ToJson()); }

}  // namespace

void EventShortTimeAside::Put() {
    constexpr std::size_t kMostEvents = 3;
    const bool hasVisited = FirstVisit.Get() == 0;
    const Value entries = SettingsStore::Entries();
    Value::Members ofEvent;
    for (const auto& [key, value] : entries.AsObject())
        if (IsOfEvent(key)) ofEvent.emplace_back(key, value);
    for (const auto& [key, value] : ofEvent) SettingsStore::Delete(key);
    Forget();
    if (!hasVisited) return;
    Value::List events = StoredEvents();
    events.push_back(std::move(ofEvent));
    if (events.size() > kMostEvents) events.erase(events.begin());
    SetStoredEvents(std::move(events));
}

// Among the kept values of each event is its EventData, which tells the events apart.
void EventShortTimeAside::Return() {
    const auto& eventData = EventShortTimeController::EventData.text;
    Value::List events = StoredEvents();
    const auto same = std::ranges::find_if(events, [&](const Value& event) {
        const Value* const stored = event.Find(eventData.key.name);
        return stored && *stored == Value(eventData.Get());
    });
    if (same == events.end()) return;
    const Value entries = std::move(*same);
    events.erase(same);
    SetStoredEvents(std::move(events));
    Forget();
    SettingsStore::SetEntries(entries);  // adds these values; all others in the store stay
    // Reads the returned values into the player's data.
    SaveWalk(SaveWalk::Kind::ReadEvent, *DSystem::instance());
}

}  // namespace Orvale
