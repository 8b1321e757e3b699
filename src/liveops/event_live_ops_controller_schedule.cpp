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

// Which events there are: for new players a schedule that is built in and counts from the day on which they
// may play events, and for all what the server tells.
namespace Orvale {

using engine::DateTime, engine::Routine;

namespace {

using Record = ConfigEventLiveOpsRecord;

constexpr int kLastVersionWithoutSchedule = 71;
constexpr auto kUsualIntro = "ELO_LuckyWheelIntro_General.qzobj";

constexpr StoredJson<std::map<EventID, DateTime>> kUnlockDates{{{"date_unlock_elo", Space::Normal}}},
    kUnlockDatesAside{{{"date_unlock_elo_aside", Space::Normal}}};
constexpr StoredJson<std::vector<Record>> kLocalEvents{{{"local_elo_new_user", Space::Normal}}};

StoredInt ScheduleFlag() {
    return {{"is_has_local_elo", Space::Normal}, EventLiveOpsController::IsNewPlayer()};
}

template <class Saved, class Stored>
void SaveKindsAsNumbers(const Saved& saved, const Stored& value) {
    const engine::ForeignRecords numbersForKinds;
    saved.Set(value);
}

// A schedule that begins later than now comes from a wrong clock. It begins now, and its own beginning is set
// aside until the clock gets there.
void FollowClock(std::map<EventID, DateTime>& begins, std::vector<Record>& events) {
    const DateTime now = RealTimeController::Instance->Now();
    auto aside = kUnlockDatesAside.Get();
    for (auto& [kind, begin] : begins) {
        const auto other = aside.find(kind);
        const DateTime before = begin;
        if (other != aside.end() && other->second <= now) {
            begin = other->second;
            aside.erase(other);
        } else if (LimitStart(begin, now)) {
            aside.try_emplace(kind, before);
        }
        if (begin != before)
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
    const auto bundles = engine::Split(event.usebundle(), "|");
    return {.EventName = event.eventname(),
            .EventNameDes = kind.TitleOf(bundles[0]),
            .EventStartTimeStamp = SecondsOf(event.starttime()),
            .EventEndTimeStamp = SecondsOf(event.endtime()),
            .BundleConfigName = bundles[0],
            .BundleIntro = bundles.size() > 1 ? bundles[1] : kUsualIntro,
            .EventLiveOpsType = kind.id};
}

struct ServerAnswers {
    int open = 0;
    std::map<EventID, std::vector<Record>> events;  // in the order of the kinds, not in that of the answers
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

void EventLiveOpsController::InitEventsLocal() {
    const engine::SettingsStore::OneFlush oneFlush;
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
            if (!row) row = configEventLiveOpsLocal->GetConfigFirstEvent(kind);
            const DateTime since =
                DateUnlockELO().try_emplace(kind, RealTimeController::Instance->Now()).first->second;
            events.push_back({.EventName = row->EventName,
                              .EventNameDes = row->EventNameDes,
                              .strEventType = row->strEventType,
                              .EventStartTimeStamp = secondsAfter(since, row->DaysStart),
                              .EventEndTimeStamp = secondsAfter(since, row->DaysEnd),
                              .BundleConfigName = row->BundleTemplate,
                              .BundleIntro = row->BundleIntro,
                              .EventLiveOpsType = kind,
                              .IsLocal = true});
        }
        for (const EventKind& kind : EventKind::All())
            if (const auto gift = kind.gift ? kind.gift() : std::nullopt) events.push_back(*gift);
        SaveKindsAsNumbers(kLocalEvents, events);
        kUnlockDates.Set(DateUnlockELO());
    }
    ListAllEventLiveOps.insert(ListAllEventLiveOps.end(), events.begin(), events.end());
}

bool EventLiveOpsController::BeginLocalEvent(const std::string& name) {
    constexpr double kSecondsInside = 30;
    const auto* const row = configEventLiveOpsLocal->GetConfigByEventName(name);
    if (!row) return false;
    std::erase_if(LocalEventNewUser(),
                  [&](const Record& event) { return event.EventLiveOpsType == row->EventType; });
    DateUnlockELO()[row->EventType] =
        RealTimeController::Instance->Now() -
        engine::TimeSpan::FromSeconds(row->DaysStart * DUtil::kSecondsInDay + kSecondsInside);
    FetchEvent();
    return true;
}

// ---- The server

// While a built-in schedule still runs, some kinds come from there alone.
bool EventLiveOpsController::IsExcludeEventLiveOps() {
    if (!HasLocalEvent()) return false;
    const auto isOpen = [&](EventID kind) {
        const auto since = DateUnlockELO().find(kind);
        return since == DateUnlockELO().end() ||
               RealTimeController::Instance->Now() <
                   since->second + engine::TimeSpan::FromDays(
                                       configEventLiveOpsLocal->GetConfigFinalEvent(kind)->DaysEnd);
    };
    return std::ranges::any_of(configEventLiveOpsLocal->GetEventIDs(), isOpen);
}

bool EventLiveOpsController::IsExcluded(const std::string& eventName) const {
    const auto& lists = configEventLiveOpsExcludeOnLocal;
    return lists && IsOneOf(eventName, lists->ListEventNameExclude);
}

Routine<> EventLiveOpsController::InitEventsLiveOps() {
    const bool isScheduled = IsExcludeEventLiveOps();
    const auto answers = std::make_shared<ServerAnswers>();
    for (const EventKind& kind : EventKind::All()) {
        if (kind.gift) continue;
        const std::string name = engine::ToText(kind.id);
        const auto& lists = configEventLiveOpsExcludeOnLocal;
        if (isScheduled && lists && IsOneOf(name, lists->ListEventTypeExclude)) continue;
        ++answers->open;
        const auto onAnswer = [this, answers, &kind](int code, const QueryAllEventResponse& answer) {
            --answers->open;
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
    while (answers->open > 0) co_await engine::NextFrame();
    for (const auto& [kind, events] : answers->events)
        for (const Record& event : events)
            if (!IsOneOf(event.EventName, ListAllEventLiveOps, &Record::EventName))
                ListAllEventLiveOps.push_back(event);
}

}  // namespace Orvale
