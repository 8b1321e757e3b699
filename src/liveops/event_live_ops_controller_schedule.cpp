#include <algorithm>
#include <array>

#include "config/config_loader.h"
#include "config/tables/liveops/config_event_live_ops_local.h"
#include "engine/core/log.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "game/helpers/game_ids.h"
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
constexpr std::int64_t kSecondsOfDay = 86'400;
constexpr auto kUsualIntro = "ELO_LuckyWheelIntro_General.qzobj",
               kGachaGift = "Default_GachaBox_Gun_New_User_1", kGachaBundle = "ELO_GachaBox.qzobj";
constexpr int kGachaTitle = 102635;
constexpr std::array kGiftNames{kGachaGift, "Default_GachaBox_Skin_New_User_1",
                                "Default_GachaBox_Skin_New_User_2", "Default_GachaBox_Skin_New_User_3"};
constexpr std::array kServerKinds{EventID::EVENT_LUCKY_WHEEL, EventID::EVENT_STEP_UP_PURCHASE,
                                  EventID::EVENT_WHEEL_OF_FORTUNE, EventID::EVENT_EXCHANGE_SPIN};

constexpr StoredJson<std::map<EventID, DateTime>> kUnlockDates{{{"date_unlock_elo", Space::Normal}}};
constexpr StoredJson<std::vector<Record>> kLocalEvents{{{"local_elo_new_user", Space::Normal}}};
constexpr StoredJson<std::map<std::string, bool>> kGifts{{{"has_gacha_box_elo", Space::Normal}}};

bool IsNewPlayer() { return GameHub::instance()->userData->newUserVersion > kLastVersionWithoutSchedule; }
StoredInt ScheduleFlag() { return {{"is_has_local_elo", Space::Normal}, IsNewPlayer()}; }

std::map<std::string, bool> Gifts() {
    auto gifts = kGifts.Get();
    if (kGifts.text.Get().empty() && IsNewPlayer())
        for (const char* name : kGiftNames) gifts[name] = true;
    return gifts;
}

template <class Saved, class Stored>
void SaveForeign(const Saved& saved, const Stored& value) {
    const engine::ForeignRecords numbersForKinds;
    saved.Set(value);
}

// ---- Titles

struct TitleOfBundle {
    std::string_view part;  // of the bundle's name
    int text;
};
constexpr TitleOfBundle kKindTitles[] = {{"ELO_StepUpPurchase_", 102521},
                                         {"ELO_WheelOfFortune_", 102395},
                                         {"ELO_ExchangeSpin_", 102648},
                                         {"", 102483}};

int GetEventNameDesc(std::string_view bundle) {
    // The wheels are numbered, and each has a name of its own.
    constexpr std::array kWheelTitles{102605, 102606, 102607, 102608, 102609, 102615, 102616, 102617, 102618,
                                      102619, 102620, 102621, 102622, 102623, 102624, 102625, 102626, 102627};
    for (std::size_t i = 0; i < kWheelTitles.size(); ++i)
        if (bundle == engine::Format("ELO_LuckyWheel_{0}.qzobj", i + 1)) return kWheelTitles[i];
    return std::ranges::find_if(kKindTitles,
                                [&](const auto& row) { return bundle.find(row.part) != bundle.npos; })
        ->text;
}

// ---- The server's answers

std::int64_t SecondsOf(const std::string& text) {
    const auto date = DateTime::Parse(text);
    if (!date) throw engine::Error("\"" + text + "\" is no date");
    return static_cast<std::int64_t>(date->WithKind(engine::TimeKind::Utc).ToUnixSeconds());
}

Record RecordOf(EventID kind, const QueryEventResponse& event) {
    const auto bundles = engine::Split(event.usebundle(), "|");
    return {.EventName = event.eventname(),
            .EventNameDes = GetEventNameDesc(bundles[0]),
            .EventStartTimeStamp = SecondsOf(event.starttime()),
            .EventEndTimeStamp = SecondsOf(event.endtime()),
            .BundleConfigName = bundles[0],
            .BundleIntro = bundles.size() > 1 ? bundles[1] : kUsualIntro,
            .EventLiveOpsType = kind};
}

struct ServerAnswers {
    int open = 0;
    std::array<std::vector<Record>, kServerKinds.size()> events;  // by kind, whatever came first
};

}  // namespace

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
    for (int kind = 0; kind <= static_cast<int>(EventID::EVENT_EXCHANGE_SPIN); ++kind)
        DateUnlockELO().try_emplace(EventID{kind}, RealTimeController::Instance->Now());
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
        return static_cast<std::int64_t>(date.ToUnixSeconds() + static_cast<double>(days) * kSecondsOfDay);
    };
    if (HasLocalEvent() && IsOpenToEvents()) {
        for (const EventID kind : configEventLiveOpsLocal->GetEventIDs()) {
            std::erase_if(events, [&](const Record& event) {
                return event.EventLiveOpsType == kind && event.IsPassed(now);
            });
            if (std::ranges::count(events, kind, &Record::EventLiveOpsType) > 0) continue;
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
        AddGachaGift();
        SaveForeign(kLocalEvents, events);
        kUnlockDates.Set(DateUnlockELO());
    }
    ListAllEventLiveOps.insert(ListAllEventLiveOps.end(), events.begin(), events.end());
}

// The box of skins, which stays for good.
void EventLiveOpsController::AddGachaGift() {
    auto gifts = Gifts();
    if (!std::exchange(gifts[kGachaGift], false)) return;
    LocalEventNewUser().push_back({.EventName = kGachaGift,
                                   .EventNameDes = kGachaTitle,
                                   .strEventType = "EVENT_GACHA_BOX",
                                   .EventStartTimeStamp = RealTimeController::Seconds(),
                                   .EventEndTimeStamp = Record::kForever,
                                   .BundleConfigName = kGachaBundle,
                                   .BundleIntro = kUsualIntro,
                                   .EventLiveOpsType = EventID::EVENT_GACHA_BOX,
                                   .IsLocal = true});
    kGifts.Set(gifts);
}

bool EventLiveOpsController::BeginLocalEvent(const std::string& name) {
    constexpr double kSecondsInside = 30;
    const auto* const row = configEventLiveOpsLocal->GetConfigByEventName(name);
    if (!row) return false;
    std::erase_if(LocalEventNewUser(),
                  [&](const Record& event) { return event.EventLiveOpsType == row->EventType; });
    DateUnlockELO()[row->EventType] =
        RealTimeController::Instance->Now() -
        engine::TimeSpan::FromSeconds(row->DaysStart * kSecondsOfDay + kSecondsInside);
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
    return lists && std::ranges::count(lists->ListEventNameExclude, eventName) > 0;
}

Routine<> EventLiveOpsController::InitEventsLiveOps() {
    const bool isScheduled = IsExcludeEventLiveOps();
    const auto answers = std::make_shared<ServerAnswers>();
    for (std::size_t i = 0; i < kServerKinds.size(); ++i) {
        const EventID kind = kServerKinds[i];
        const std::string name(engine::ToText(kind));
        const auto& lists = configEventLiveOpsExcludeOnLocal;
        if (isScheduled && lists && std::ranges::count(lists->ListEventTypeExclude, name) > 0) continue;
        ++answers->open;
        const auto onAnswer = [this, answers, i, kind](int code, const QueryAllEventResponse& answer) {
            --answers->open;
            if (code != HttpCommands::kAnswered || answer.retcode() != SUCCESS)
                return engine::log::Warning("Fail to get config event Lucky Wheel");
            try {
                for (const QueryEventResponse& event : answer.eventdata())
                    if (!DUtil::IsExcludeThisVersion(event.excludeversion()) && !event.eventname().empty() &&
                        !IsExcluded(event.eventname()))
                        answers->events[i].push_back(RecordOf(kind, event));
            } catch (const engine::Error& error) {
                engine::log::Warning(std::string("Fail to get config event Lucky Wheel: ") + error.what());
            }
        };
        QueryAllEventCommand(name).SendCommand(onAnswer);
    }
    while (answers->open > 0) co_await engine::NextFrame();
    for (const auto& events : answers->events)
        for (const Record& event : events)
            if (std::ranges::count(ListAllEventLiveOps, event.EventName, &Record::EventName) == 0)
                ListAllEventLiveOps.push_back(event);
}

}  // namespace Orvale
