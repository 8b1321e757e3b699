// The search for the current short-time event, which players know as the Outbreak. It looks first for the
// event that the player was in when he last played, then for an event that is built into the game, and then
// at the server's calendar. When an event is found, its bundles and first tables are loaded. If a step fails,
// the search ends, and the next load of the map begins a new search. In names, "Local" and "NewUser" stand
// for the built-in events.
#include <optional>

#include "config/config_loader.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/guns/config_weapon.h"
#include "core/atlas_loader.h"
#include "core/build_info.h"
#include "core/is_one_of.h"
#include "engine/core/log.h"
#include "engine/data/settings_store.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/event_icon.h"
#include "liveops/real_time_controller.h"
#include "liveops/short_time/event_short_time_aside.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "loading/download_manager.h"
#include "loading/silent_partial_download_controller.h"
#include "net/game_server_commands.h"
#include "net/messages/command.pb.h"
#include "net/messages/queryEventResponse.pb.h"
#include "services/analytics/firebase_crashlytics.h"
#include "ui/screens/mission/battle_needs.h"

namespace Orvale {

using engine::DateTime, engine::Routine, engine::TimeSpan;

namespace {

using EventRecord = ConfigEventShortTimeFirstRecord;

constexpr auto kDataBundle = "EventShortTimeData.qzobj";  // pictures for all short-time events
// The built-in events, and the flag that lets a player have them; see "Built-in events" below.
// Space::Normal: both values are the same whether or not the player is in the event's space.
constexpr StoredJson<std::vector<EventRecord>> kLocalEvents{{{"local_est_new_user", Space::Normal}}};
constexpr StoredInt kHasLocalEvent{{"has_local_est", Space::Normal}};

// The time of the time service. The device's clock could be wrong.
DateTime TrustedNow() { return RealTimeController::Instance->Now(); }

// The times from the server are in UTC, even if their text names no time zone.
std::optional<DateTime> ServerDate(const std::string& text) {
    const auto date = DateTime::Parse(text);
    if (!date) return std::nullopt;
    return date->Kind() == engine::TimeKind::Unspecified ? date->WithKind(engine::TimeKind::Utc)
                                                         : date->ToUtc();
}

// The event's form, from 1 to 3 (docs/events.md). If the answer doesn't contain the number of the form, it
// follows from the name of the bundle.
int FormOf(const QueryEventResponse& answer) {
    if (const auto number = engine::ParseInt(answer.eventform())) return *number;
    const auto isInBundleName = [&](const char* form) {
        return answer.usebundle().find(form) != std::string::npos;
    };
    if (isInBundleName("Form2")) return 2;
    return isInBundleName("Form3") ? 3 : 1;
}

// Returns nothing if the request failed. If the calendar has no event, or excludes this build from it, the
// returned event has no name.
std::optional<EventRecord> ScheduledEvent(int code, const QueryEventResponse& answer) {
    const auto start = ServerDate(answer.starttime()), end = ServerDate(answer.endtime());
    if (code != HttpCommands::kAnswered || answer.retcode() != SUCCESS || !start || !end) return std::nullopt;
    const auto excluded = engine::Split(answer.excludeversion(), "|");
    if (IsOneOf(BuildInfo::BuildVersion, excluded)) return EventRecord();
    // The name of the bundle contains "4D" if the event lasts four days, and else "2D".
    return EventRecord{.EventName = answer.eventname(),
                       .EventForm = FormOf(answer),
                       .EventStartTimeStamp = *start,
                       .EventEndTimeStamp = *end,
                       .BundleConfigName = answer.usebundle(),
                       .Is4D = answer.usebundle().find("4D") != std::string::npos,
                       .Theme = answer.eventtheme()};
}

struct CalendarAnswer {
    bool hasCome = false;
    std::optional<EventRecord> event;  // what ScheduledEvent returns
};

// Waits for the answer of the server. The request also owns `calendar`, because the answer can come when the
// search has been stopped and this routine no longer exists.
Routine<std::shared_ptr<CalendarAnswer>> AskForShortTimeEvent() {
    const auto calendar = std::make_shared<CalendarAnswer>();
    QueryEventCommand("EVENT_SHORT_TIME").SendCommand([calendar](int code, const QueryEventResponse& answer) {
        *calendar = {.hasCome = true, .event = ScheduledEvent(code, answer)};
    });
    while (!calendar->hasCome) co_await engine::NextFrame();
    co_return calendar;
}

// Whether an update of the game has removed the event's bundle. Then there are no battles to play. The
// rewards of the milestones are unknown, too, because their table was in the bundle.
bool IsContentGone(const EventRecord& event) {
    const DownloadManager& content = *DownloadManager::Instance();
    return content.ConfigLoaded() &&
           !content.IsBundleValid(content.StripBundleSuffix(event.BundleConfigName));
}

bool IsSameRun(const EventRecord& a, const EventRecord& b) {
    return a.EventName == b.EventName && a.BundleConfigName == b.BundleConfigName &&
           a.EventStartTimeStamp == b.EventStartTimeStamp && a.EventEndTimeStamp == b.EventEndTimeStamp;
}

}  // namespace

// ---- The search

Routine<> EventShortTimeController::Begin() {
    using Downloads = SilentPartialDownloadController;
    FirebaseCrashlytics::Log("EventShortTime start");
    isPastGates = false;
    SetMyState(MyState::None);
    co_await WaitUntilPossible();              // needs the trusted time, the map, and enough won missions
    SetMyState(MyState::DownloadFirstBundle);  // any state but None makes IsAwake true
    co_await CheckIconAvailableOnMap();        // puts the icon on the map
    // The days of a built-in event are counted from InitLocalEvent on. So this call waits until the player
    // may enter the event.
    while (HasLocalEvent() && !IsUnlocked()) {
        SetMyState(MyState::WaitingEventLocal);
        co_await engine::NextFrame();
    }
    // The content of the player's next missions is downloaded before that of the event.
    co_await engine::Until(
        [] { return *Downloads::Instance && (*Downloads::Instance)->myState == Downloads::MyState::Done; });
    InitLocalEvent();
    isPastGates = true;  // from now on FetchEvent may begin a search
    check = StartRoutine(CheckEvent());
}

// Each load of the map calls this. It begins a new search, unless the last one has led to an event that can
// be played, or that the game waits for.
void EventShortTimeController::FetchEvent() {
    using enum MyState;
    if (!isPastGates || !IsOneOf(CurMyState, {None, CheckingEvent, WaitingDownloadBundle})) return;
    check.Stop();
    check = StartRoutine(CheckEvent());
}

Routine<> EventShortTimeController::CheckEvent() {
    SetMyState(MyState::CheckingEvent);
    newEvent = false;
    co_await SyncEvent();              // continues the stored event
    if (CurEvent.EventName.empty()) {  // the player was in no event, so nothing of an earlier one may be left
        ClearDataEvent();
        co_await FindEvent();
    }
    if (CurEvent.EventName.empty()) co_return SetMyState(MyState::None);
    if (StateByTime() == MyState::WatingToNextEvent) co_return SetMyState(MyState::WatingToNextEvent);
    if (IsContentGone(CurEvent)) {
        // An event that is over ends without rewards. An event that still runs is only hidden.
        const bool isOver = StateByTime() == MyState::CollectReward;
        co_return SetMyState(isOver ? MyState::EndEvent : MyState::None);
    }
    const bool hasTables = co_await LoadConfigs();
    if (!hasTables) co_return;  // the next load of the map tries again
    NeedBundlesOfMissions();
    if (!AreBundlesCached()) co_return SetMyState(MyState::WaitingDownloadBundle);
    co_await LoadBundle();
    SetMyState(StateByTime());
}

// Runs when the player has tapped the icon of an event that still has to be downloaded. `BUNDLES` contains
// everything that was passed to Need().
Routine<> EventShortTimeController::DownloadAndGoOn() {
    EventIcon->DownloadBundle(BUNDLES);
    while (!AreBundlesCached()) co_await engine::NextFrame();
    co_await LoadBundle();
    SetMyState(StateByTime());
}

// The state that follows from the event's dates. With `newEvent` the calendar has another event, so this one
// is over, whatever its dates say.
auto EventShortTimeController::StateByTime() const -> MyState {
    const DateTime now = TrustedNow();
    if (newEvent || now > CurEvent.EventEndTimeStamp) return MyState::CollectReward;
    return now < CurEvent.EventStartTimeStamp ? MyState::WatingToNextEvent : MyState::InNormalSpaceEvent;
}

// Goes on with the stored event, which the player was in when he last played. If the calendar names another
// event, the stored one has ended: `newEvent` says so. If the request fails, the stored event goes on. A
// built-in event is in no calendar.
Routine<> EventShortTimeController::SyncEvent() {
    CurEvent = EventData.Get();
    if (CurEvent.EventName.empty() || IsEventOfNewUser()) co_return;
    const auto calendar = co_await AskForShortTimeEvent();
    if (!calendar->event) co_return engine::log::Warning("Fail to get config event short time");
    newEvent = !calendar->event->EventName.empty() && !IsSameRun(*calendar->event, CurEvent);
}

// Takes the first built-in event that has not ended, or else the event of the calendar. If the calendar has
// none, `CurEvent` gets an empty name.
Routine<> EventShortTimeController::FindEvent() {
    for (const EventRecord& event : LocalEventNewUser())
        if (event.EventEndTimeStamp > TrustedNow()) co_return Adopt(event);
    const auto calendar = co_await AskForShortTimeEvent();
    if (!calendar->event) co_return engine::log::Warning("Null event response");
    Adopt(*calendar->event);
}

void EventShortTimeController::Adopt(const EventRecord& event) {
    CurEvent = event;
    EventData.Set(event);
    // If a wrong clock had ended this event too early, the player gets his progress back.
    EventShortTimeAside::Return();
    engine::SettingsStore::Flush();
}

// The answer to the request that End() sends. If the calendar has another event, the game waits for it,
// unless a new search has already begun.
void EventShortTimeController::OnNextEvent(int code, const QueryEventResponse& answer) {
    const auto next = ScheduledEvent(code, answer);
    if (!next) return engine::log::Warning("Fail to get config Event Short Time");
    if (CurMyState != MyState::None || next->EventName.empty() || TrustedNow() >= next->EventEndTimeStamp)
        return;
    SetMyState(MyState::WatingToNextEvent);
    CurEvent = *next;
}

// ---- Built-in events. Only players whose settings store has the flag `kHasLocalEvent` get them, and the
// game itself never sets this flag. InitLocalEvent turns the flag into two events.

bool EventShortTimeController::HasLocalEvent() { return kHasLocalEvent.Get() == 1; }
std::vector<EventRecord> EventShortTimeController::LocalEventNewUser() { return kLocalEvents.Get(); }

bool EventShortTimeController::IsEventOfNewUser() const {
    return IsOneOf(CurEvent.EventName, LocalEventNewUser(), &EventRecord::EventName);
}

void EventShortTimeController::InitLocalEvent() {
    if (!HasLocalEvent()) return;
    const DateTime now = TrustedNow();
    // The days are counted from now.
    const auto event = [&](const char* name, double startDay, double endDay, const char* bundle) {
        return EventRecord{.EventName = name,
                           .EventForm = 2,
                           .EventStartTimeStamp = now + TimeSpan::FromDays(startDay),
                           .EventEndTimeStamp = now + TimeSpan::FromDays(endDay),
                           .BundleConfigName = bundle,
                           .Is4D = startDay > 0};  // only the second event lasts four days
    };
    kLocalEvents.Set(
        {event("Default_EventShortTime_New_User_1", 0, 2, "EventShortTimeForm2Config2D.qzobj"),
         event("Default_EventShortTime_New_User_2", 2.5, 6.5, "EventShortTimeForm2Config4D.qzobj")});
    kHasLocalEvent.Set(0);
}

// ---- Content

// Lists all bundles that have to be there before the player can enter the event: its data, the enemies and
// places of its battles, and all guns.
void EventShortTimeController::NeedBundlesOfMissions() {
    constexpr bool kOnlyWritten = true;  // leaves out battles that the table only computes
    ConfigManager& tables = *ConfigManager::instance();
    for (const char* bundle : {kDataBundle, "CardSystem.qzobj", "CardAwakenSystem.qzobj"}) Need(bundle);
    Need(CurEvent.BundleConfigName);
    MissingBundles missing;
    MissingBundles::Names cached;  // GetZombieBunldeNeedDownload fills this list, but it isn't needed here
    for (int id = 1; id <= EST_NumberMissionDownload; ++id) {
        // In this table, the event's battles count as Normal, and not as EventShortTime.
        const BattleConfig* battle =
            tables.EST_configBattle.Get()->GetConfigByID(id, kOnlyWritten, MissionType::Normal);
        if (!battle) continue;
        // With `first`, this call would set the enemies for the next battle.
        for (const auto& zombies : DSystem::instance()->GetZombieBunldeNeedDownload(
                 *battle, *tables.EST_configMissionV2.Get(), cached, /*first=*/false))
            Need(zombies + ".qzobj");
        missing.AddSceneAt(battle->idPosition);
    }
    for (const ItemConfig* gun : *tables.configItem()) missing.AddGun(gun->idItem);
    for (const std::string& name : missing.All()) Need(name + ".qzobj");
}

// Loads the tables that are needed before the player enters the event. The others follow in
// LoadSpecialTables.
Routine<bool> EventShortTimeController::LoadConfigs() {
    assetBundleConfig = co_await FetchBundle(CurEvent.BundleConfigName);
    if (!assetBundleConfig) {
        engine::log::Warning("Null www " + CurEvent.BundleConfigName);
        co_return false;
    }
    ConfigManager& tables = *ConfigManager::instance();
    // Each table's slot, and the name of the table in the event's bundle.
    const std::pair<VAzaveziru::ConfigSlotBase*, const char*> first[] = {
        {&tables.EST_configBattle, "ConfigBattleUpBurningTown"},
        {&tables.EST_configMissionV2, "ConfigMission2"},
        {&tables.ConfigEventShortTimeMilestone, "ConfigEventShortTimeMilestone"},
        {&tables.ConfigESTLeaderboard, "ConfigESTLeaderboard"}};
    for (const auto& [slot, name] : first)
        VAzaveziru::ConfigLoader::LoadConfigDirect(*slot, *assetBundleConfig, name);
    // If the bundle has no pictures for the theme, the event shows the plain ones.
    theme = assetBundleConfig->Contains("EST_Token_" + CurEvent.Theme) ? CurEvent.Theme : "";
    co_return true;
}

// Loads the pictures that all short-time events share.
Routine<> EventShortTimeController::LoadBundle() {
    const Bundle data = co_await FetchBundle(kDataBundle);
    if (!data) co_return;
    AtlasRGB = data->Load<engine::PictureAtlas>("Event_RGB_Atlas");
    AtlasRGBA = data->Load<engine::PictureAtlas>("Event_RGBA_Atlas");
    for (const auto& atlas : {AtlasRGB, AtlasRGBA}) AtlasLoader::CacheAtlasCDN(atlas);
}

}  // namespace Orvale
