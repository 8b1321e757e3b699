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

constexpr StoredText kAside{{"short_time_events_aside", Space::Normal}};

// Whatever a feature keeps for the event begins with "EST_".
bool IsOfEvent(std::string_view key) {
    using Outbreak = EventShortTimeController;
    return (key.starts_with("EST_") && key != RealTimeController::PREF_CHEATTIME) ||
           key == "cash_multiplier_begin_event" || key == Outbreak::StartEventPlayerGachaLevel.key.name ||
           key == Outbreak::StartEventPlayerGachaLevelInited.key.name;
}

// What features have read of it.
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
    constexpr std::size_t kMost = 3;
    const bool wasThere = FirstVisit.Get() == 0;
    const Value entries = SettingsStore::Entries();
    Value::Members ofEvent;
    for (const auto& [key, value] : entries.AsObject())
        if (IsOfEvent(key)) ofEvent.emplace_back(key, value);
    for (const auto& [key, value] : ofEvent) SettingsStore::Delete(key);
    Forget();
    if (!wasThere) return;
    Value::List events = StoredEvents();
    events.push_back(std::move(ofEvent));
    if (events.size() > kMost) events.erase(events.begin());
    SetStoredEvents(std::move(events));
}

void EventShortTimeAside::Return() {
    const auto& name = EventShortTimeController::EventData.text;
    Value::List events = StoredEvents();
    const auto same = std::ranges::find_if(events, [&](const Value& event) {
        const Value* const itsName = event.Find(name.key.name);
        return itsName && *itsName == Value(name.Get());
    });
    if (same == events.end()) return;
    const Value entries = std::move(*same);
    events.erase(same);
    SetStoredEvents(std::move(events));
    Forget();
    SettingsStore::SetEntries(entries);
    SaveWalk(SaveWalk::Kind::ReadEvent, *DSystem::instance());
}

}  // namespace Orvale
