#include <algorithm>

#include "config/config_loader.h"
#include "config/tables/liveops/config_event_live_ops_local.h"
#include "core/is_one_of.h"
#include "engine/core/log.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "game/helpers/durations.h"
#include "game/helpers/game_ids.h"
#include "game/helpers/limit_end.h"
#include "game/save/stored_value.h"
#include "game/user_data.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/real_time_controller.h"
#include "meta/cards/card_system_controller.h"
#include "net/game_server_commands.h"
#include "net/messages/command.pb.h"
#include "net/messages/queryEventResponse.pb.h"

// Collects all events that there are. New players have a built-in schedule, which counts from the day on
// which they can play events for the first time. All players get the events that the server names, but some
// of these wait until the built-in schedule is over.
namespace Orvale {

using engine::DateTime, engine::Routine;

namespace {

using Record = ConfigEventLiveOpsRecord;

constexpr int kLastVersionWithoutSchedule = 71;  // the last version of the game without built-in events
// The bundle that announces a lucky wheel for which the server names no announcement.
constexpr auto kUsualIntro = "ELO_LuckyWheelIntro_General.qzobj";

// The days from which the schedules count (DateUnlockELO), and the days that FollowClock has set aside.
// Values with `Space::Normal` belong to the normal game, not to the campaign of the Outbreak event.
constexpr StoredJson<std::map<EventID, DateTime>> kUnlockDates{{{"date_unlock_elo", Space::Normal}}},
    kUnlockDatesAside{{{"date_unlock_elo_aside", Space::Normal}}};
constexpr StoredJson<std::vector<Record>> kLocalEvents{{{"local_elo_new_user", Space::Normal}}};

// 1 if the player gets the events of the built-in schedule. New players begin with 1, all others with 0.
StoredInt ScheduleFlag() {
    return {{"is_has_local_elo", Space::Normal}, EventLiveOpsController::IsNewPlayer()};
}

// Saves usually contain the names of enumerators, but the kinds of these events are saved as numbers.
template <class Saved, class Stored>
void SaveKindsAsNumbers(const Saved& saved, const Stored& value) {
    const engine::ForeignRecords numbersForKinds;  // changes how Set writes, until the function ends
    saved.Set(value);
}

// Corrects schedules that seem to begin in the future. Such a beginning was saved while the clock was wrong,
// or the clock is wrong now. So the schedule begins now, but the saved beginning is set aside. When the clock
// reaches that time, the saved beginning counts again. Events of a schedule that has moved are deleted, and
// are then created with new times. Endless events belong to no schedule, and stay.
void FollowClock(std::map<EventID, DateTime>& begins, std::vector<Record>& events) {
    const DateTime now = RealTimeController::Instance->Now();
    auto aside = kUnlockDatesAside.Get();
    for (auto& [kind, begin] : begins) {
        const auto setAside = aside.find(kind);
        const DateTime savedBegin = begin;
        if (setAside != aside.end() && setAside->second <= now) {
            begin = setAside->second;
            aside.erase(setAside);
        } else if (LimitStart(begin, now)) {  // a `begin` in the future has become `now`
            aside.try_emplace(kind, savedBegin);
        }
        if (begin != savedBegin)
            std::erase_if(events, [&kind = kind](const Record& event) {
                return event.EventLiveOpsType == kind && !event.IsEndless();
            });
    }
    for (Record& event : events)
        if (event.IsEndless()) LimitStart(event.EventStartTimeStamp, RealTimeController::Seconds());
    kUnlockDatesAside.Set(aside);
}

// ---- The server's answers

std::int64_t SecondsOf(const std::string& text) {
    const auto date = DateTime::Parse(text);
    if (!date) throw engine::Error("\"" + text + "\" is not a date");
    return static_cast<std::int64_t>(date->WithKind(engine::TimeKind::Utc).ToUnixSeconds());
}

Record RecordOf(const EventKind& kind, const QueryEventResponse& event) {
    const auto bundles = engine::Split(event.usebundle(), "|");  // the tables and, if given, the announcement
    return {.EventName = event.eventname(),
            .EventNameDes = kind.TitleOf(bundles[0]),
            .EventStartTimeStamp = SecondsOf(event.starttime()),
            .EventEndTimeStamp = SecondsOf(event.endtime()),
            .BundleConfigName = bundles[0],
            .BundleIntro = bundles.size() > 1 ? bundles[1] : kUsualIntro,
            .EventLiveOpsType = kind.id};
}

struct ServerAnswers {
    int awaited = 0;                                // how many answers have not arrived yet
    std::map<EventID, std::vector<Record>> events;  // sorted by kind, whichever answer arrives first
};

}  // namespace

bool EventLiveOpsController::IsNewPlayer() {
    return GameHub::instance()->userData->newUserVersion > kLastVersionWithoutSchedule;
}

bool EventLiveOpsController::HasLocalEvent() { return ScheduleFlag().Get() != 0; }
void EventLiveOpsController::SetHasLocalEvent(bool has) { ScheduleFlag().Set(has); }

bool EventLiveOpsController::IsOpenToEvents() const {
    return GameHub::instance()->userData->battleCompleted.Max() >= MissionUnlock &&
           CardSystemController::IsOpen();
}

Routine<> EventLiveOpsController::DownloadFirstBundleELO() {
    if (firstBundleELO) co_return;
    firstBundleELO = co_await FetchBundle(FIRSTBUNDLE);
    if (!firstBundleELO) co_return;
    VAzaveziru::ConfigSlot<ConfigEventLiveOpsLocal> schedule;
    VAzaveziru::ConfigLoader::LoadConfigDirect(schedule, *firstBundleELO, "ConfigEventLiveOpsLocal");
    configEventLiveOpsLocal = schedule.Get();
    configEventLiveOpsExcludeOnLocal =
        firstBundleELO->Load<ConfigEventLiveOpsExcludeOnLocal>("ConfigEventLiveOpsExcludeOnLocal");
}

// ---- The built-in schedule

std::map<EventID, DateTime>& EventLiveOpsController::DateUnlockELO() {
    if (!dateUnlock) dateUnlock = kUnlockDates.Get();
    return *dateUnlock;
}

void EventLiveOpsController::RememberUnlock() {
    for (const auto& kind : DescribedEnum(EventID{}).members)
        DateUnlockELO().try_emplace(EventID(kind.value), RealTimeController::Instance->Now());
    kUnlockDates.Set(DateUnlockELO());
}

std::vector<Record>& EventLiveOpsController::LocalEventNewUser() {
    if (!localEvents) localEvents = IsNewPlayer() ? kLocalEvents.Get() : std::vector<Record>();
    return *localEvents;
}

// Adds the built-in events to ListAllEventLiveOps. For each kind, the event that runs now is created and
// saved. If none runs now, the first event of the kind is created instead. Its times still come from the
// schedule, so this event may be over already.
void EventLiveOpsController::InitEventsLocal() {
    const engine::SettingsStore::OneFlush oneFlush;  // all saved values reach the disk together
    const std::int64_t now = RealTimeController::Seconds();
    auto& events = LocalEventNewUser();
    const auto secondsAfter = [](const DateTime& date, float days) {
        return static_cast<std::int64_t>(date.ToUnixSeconds() +
                                         static_cast<double>(days) * DUtil::kSecondsInDay);
    };
    FollowClock(DateUnlockELO(), events);
    if (HasLocalEvent() && IsOpenToEvents()) {
        for (const EventID kind : configEventLiveOpsLocal->GetEventIDs()) {
            std::erase_if(events, [&](const Record& event) {
                return event.EventLiveOpsType == kind && event.IsPassed(now);
            });
            if (IsOneOf(kind, events, &Record::EventLiveOpsType)) continue;
            const auto* row = configEventLiveOpsLocal->GetConfigCurEvent(kind);
            // There always is a first event, because the kinds come from the same table.
            if (!row) row = configEventLiveOpsLocal->GetConfigFirstEvent(kind);
            // A kind without a beginning begins now.
            const DateTime begin =
                DateUnlockELO().try_emplace(kind, RealTimeController::Instance->Now()).first->second;
            events.push_back({.EventName = row->EventName,
                              .EventNameDes = row->EventNameDes,
                              .strEventType = row->strEventType,
                              .EventStartTimeStamp = secondsAfter(begin, row->DaysStart),
                              .EventEndTimeStamp = secondsAfter(begin, row->DaysEnd),
                              .BundleConfigName = row->BundleTemplate,
                              .BundleIntro = row->BundleIntro,
                              .EventLiveOpsType = kind,
                              .IsLocal = true});
        }
        // Each new player also gets some events once that are not in the schedule.
        for (const EventKind& kind : EventKind::All())
            if (const auto gift = kind.gift ? kind.gift() : std::nullopt) events.push_back(*gift);
        SaveKindsAsNumbers(kLocalEvents, events);
        kUnlockDates.Set(DateUnlockELO());
    }
    ListAllEventLiveOps.insert(ListAllEventLiveOps.end(), events.begin(), events.end());
}

// Moves the beginning of the schedule back so far that the event runs now. FetchEvent then creates the event.
bool EventLiveOpsController::BeginLocalEvent(const std::string& name) {
    constexpr double kSecondsSinceBegin = 30;  // the event begins a little before now, so that it surely runs
    const auto* const row = configEventLiveOpsLocal->GetConfigByEventName(name);
    if (!row) return false;
    std::erase_if(LocalEventNewUser(),
                  [&](const Record& event) { return event.EventLiveOpsType == row->EventType; });
    DateUnlockELO()[row->EventType] =
        RealTimeController::Instance->Now() -
        engine::TimeSpan::FromSeconds(row->DaysStart * DUtil::kSecondsInDay + kSecondsSinceBegin);
    FetchEvent();
    return true;
}

// ---- The server

// Whether the built-in schedule of any kind still has events to come. As long as this is so, the server is
// not asked for events of the kinds in `ListEventTypeExclude`.
bool EventLiveOpsController::IsExcludeEventLiveOps() {
    if (!HasLocalEvent()) return false;
    const auto hasEventsLeft = [&](EventID kind) {
        const auto begin = DateUnlockELO().find(kind);
        return begin == DateUnlockELO().end() ||
               RealTimeController::Instance->Now() <
                   begin->second + engine::TimeSpan::FromDays(
                                       configEventLiveOpsLocal->GetConfigFinalEvent(kind)->DaysEnd);
    };
    return std::ranges::any_of(configEventLiveOpsLocal->GetEventIDs(), hasEventsLeft);
}

// The list of names applies to all players, also to those without the built-in ("local") schedule.
bool EventLiveOpsController::IsExcluded(const std::string& eventName) const {
    const auto& lists = configEventLiveOpsExcludeOnLocal;
    return lists && IsOneOf(eventName, lists->ListEventNameExclude);
}

// Asks the server for the events of each kind, and adds them to ListAllEventLiveOps when all answers are
// there.
Routine<> EventLiveOpsController::InitEventsLiveOps() {
    const bool hasBuiltInSchedule = IsExcludeEventLiveOps();
    const auto answers = std::make_shared<ServerAnswers>();
    for (const EventKind& kind : EventKind::All()) {
        if (kind.gift) continue;  // the server doesn't know the events that new players get from the game
        const std::string name = engine::ToText(kind.id);
        const auto& lists = configEventLiveOpsExcludeOnLocal;
        if (hasBuiltInSchedule && lists && IsOneOf(name, lists->ListEventTypeExclude)) continue;
        ++answers->awaited;
        const auto onAnswer = [this, answers, &kind](int code, const QueryAllEventResponse& answer) {
            --answers->awaited;
            // The warnings speak of the lucky wheel for every kind of event.
            if (code != HttpCommands::kAnswered || answer.retcode() != SUCCESS)
                return engine::log::Warning("Fail to get config event Lucky Wheel");
            try {
                for (const QueryEventResponse& event : answer.eventdata())
                    if (!DUtil::IsExcludeThisVersion(event.excludeversion()) && !event.eventname().empty() &&
                        !IsExcluded(event.eventname()))
                        answers->events[kind.id].push_back(RecordOf(kind, event));
            } catch (const engine::Error& error) {
                engine::log::Warning(std::string("Fail to get config event Lucky Wheel: ") + error.what());
            }
        };
        QueryAllEventCommand(name).SendCommand(onAnswer);
    }
    while (answers->awaited > 0) co_await engine::NextFrame();
    for (const auto& [kind, events] : answers->events)
        for (const Record& event : events)
            if (!IsOneOf(event.EventName, ListAllEventLiveOps, &Record::EventName))
                ListAllEventLiveOps.push_back(event);
}

}  // namespace Orvale
