// Which event there is: the one he was in, one that is built in, or what the server's calendar says. Then its
// bundles and its first tables. Whatever fails ends the search, and the next load of the map begins another.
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

constexpr auto kDataBundle = "EventShortTimeData.qzobj";
constexpr StoredJson<std::vector<EventRecord>> kLocalEvents{{{"local_est_new_user", Space::Normal}}};
constexpr StoredInt kHasLocalEvent{{"has_local_est", Space::Normal}};

DateTime TrustedNow() { return RealTimeController::Instance->Now(); }

std::optional<DateTime> ServerDate(const std::string& text) {
    const auto date = DateTime::Parse(text);
    if (!date) return std::nullopt;
    return date->Kind() == engine::TimeKind::Unspecified ? date->WithKind(engine::TimeKind::Utc)
                                                         : date->ToUtc();
}

int FormOf(const QueryEventResponse& answer) {
    const auto number = engine::ParseInt(answer.eventform());
    const auto names = [&](const char* form) { return answer.usebundle().find(form) != std::string::npos; };
    return number ? *number : names("Form2") ? 2 : names("Form3") ? 3 : 1;
}

// Nothing without a good answer; an event without a name when there is none for this build.
std::optional<EventRecord> ScheduledEvent(int code, const QueryEventResponse& answer) {
    const auto start = ServerDate(answer.starttime()), end = ServerDate(answer.endtime());
    if (code != HttpCommands::kAnswered || answer.retcode() != SUCCESS || !start || !end) return std::nullopt;
    const auto excluded = engine::Split(answer.excludeversion(), "|");
    if (IsOneOf(BuildInfo::BuildVersion, excluded)) return EventRecord();
    return EventRecord{.EventName = answer.eventname(),
                       .EventForm = FormOf(answer),
                       .EventStartTimeStamp = *start,
                       .EventEndTimeStamp = *end,
                       .BundleConfigName = answer.usebundle(),
                       .Is4D = answer.usebundle().find("4D") != std::string::npos,
                       .Theme = answer.eventtheme()};
}

struct ServerSays {
    bool isAnswered = false;
    std::optional<EventRecord> event;
};

Routine<std::shared_ptr<ServerSays>> AskForShortTimeEvent() {
    const auto said = std::make_shared<ServerSays>();
    QueryEventCommand("EVENT_SHORT_TIME").SendCommand([said](int code, const QueryEventResponse& answer) {
        *said = {true, ScheduledEvent(code, answer)};
    });
    while (!said->isAnswered) co_await engine::NextFrame();
    co_return said;
}

// An update has taken it away; then there is nothing to play, and nobody knows what the milestones paid.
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
    co_await WaitUntilPossible();
    SetMyState(MyState::DownloadFirstBundle);
    co_await CheckIconAvailableOnMap();
    for (; HasLocalEvent() && !IsUnlocked(); co_await engine::NextFrame())
        SetMyState(MyState::WaitingEventLocal);
    co_await engine::Until(
        [] { return *Downloads::Instance && (*Downloads::Instance)->myState == Downloads::MyState::Done; });
    InitLocalEvent();
    isPastGates = true;
    check = StartRoutine(CheckEvent());
}

void EventShortTimeController::FetchEvent() {
    using enum MyState;
    if (!isPastGates || !IsOneOf(CurMyState, {None, CheckingEvent, WaitingDownloadBundle})) return;
    check.Stop();
    check = StartRoutine(CheckEvent());
}

Routine<> EventShortTimeController::CheckEvent() {
    SetMyState(MyState::CheckingEvent);
    newEvent = false;
    co_await SyncEvent();
    if (CurEvent.EventName.empty()) {
        ClearDataEvent();
        co_await FindEvent();
    }
    if (CurEvent.EventName.empty()) co_return SetMyState(MyState::None);
    if (StateByTime() == MyState::WatingToNextEvent) co_return SetMyState(MyState::WatingToNextEvent);
    if (IsContentGone(CurEvent))
        co_return SetMyState(StateByTime() == MyState::CollectReward ? MyState::EndEvent : MyState::None);
    const bool hasTables = co_await LoadConfigs();
    if (!hasTables) co_return;
    NeedBundlesOfMissions();
    if (!AreBundlesCached()) co_return SetMyState(MyState::WaitingDownloadBundle);
    co_await LoadBundle();
    SetMyState(StateByTime());
}

Routine<> EventShortTimeController::DownloadAndGoOn() {
    EventIcon->DownloadBundle(BUNDLES);
    while (!AreBundlesCached()) co_await engine::NextFrame();
    co_await LoadBundle();
    SetMyState(StateByTime());
}

auto EventShortTimeController::StateByTime() const -> MyState {
    const DateTime now = TrustedNow();
    if (newEvent || now > CurEvent.EventEndTimeStamp) return MyState::CollectReward;
    return now < CurEvent.EventStartTimeStamp ? MyState::WatingToNextEvent : MyState::InNormalSpaceEvent;
}

// The event of an earlier run, unless it can't be read. Once the calendar names another, it has ended.
Routine<> EventShortTimeController::SyncEvent() {
    CurEvent = EventData.Get();
    if (CurEvent.EventName.empty() || IsEventOfNewUser()) co_return;
    const auto said = co_await AskForShortTimeEvent();
    if (!said->event) co_return engine::log::Warning("Fail to get config event short time");
    newEvent = !said->event->EventName.empty() && !IsSameRun(*said->event, CurEvent);
}

Routine<> EventShortTimeController::FindEvent() {
    for (const EventRecord& event : LocalEventNewUser())
        if (event.EventEndTimeStamp > TrustedNow()) co_return Adopt(event);
    const auto said = co_await AskForShortTimeEvent();
    if (!said->event) co_return engine::log::Warning("Null event response");
    Adopt(*said->event);
}

void EventShortTimeController::Adopt(const EventRecord& event) {
    CurEvent = event;
    EventData.Set(event);
    EventShortTimeAside::Return();
    engine::SettingsStore::Flush();
}

// An event has ended: the next one is waited for.
void EventShortTimeController::OnNextEvent(int code, const QueryEventResponse& answer) {
    const auto next = ScheduledEvent(code, answer);
    if (!next) return engine::log::Warning("Fail to get config Event Short Time");
    if (CurMyState != MyState::None || next->EventName.empty() || TrustedNow() >= next->EventEndTimeStamp)
        return;
    SetMyState(MyState::WatingToNextEvent);
    CurEvent = *next;
}

// ---- Events that are built in, for a player whose store says so

bool EventShortTimeController::HasLocalEvent() { return kHasLocalEvent.Get() == 1; }
std::vector<EventRecord> EventShortTimeController::LocalEventNewUser() { return kLocalEvents.Get(); }

bool EventShortTimeController::IsEventOfNewUser() const {
    return IsOneOf(CurEvent.EventName, LocalEventNewUser(), &EventRecord::EventName);
}

void EventShortTimeController::InitLocalEvent() {
    if (!HasLocalEvent()) return;
    const DateTime now = TrustedNow();
    const auto event = [&](const char* name, double startDay, double endDay, const char* bundle) {
        return EventRecord{.EventName = name,
                           .EventForm = 2,
                           .EventStartTimeStamp = now + TimeSpan::FromDays(startDay),
                           .EventEndTimeStamp = now + TimeSpan::FromDays(endDay),
                           .BundleConfigName = bundle,
                           .Is4D = startDay > 0};
    };
    kLocalEvents.Set(
        {event("Default_EventShortTime_New_User_1", 0, 2, "EventShortTimeForm2Config2D.qzobj"),
         event("Default_EventShortTime_New_User_2", 2.5, 6.5, "EventShortTimeForm2Config4D.qzobj")});
    kHasLocalEvent.Set(0);
}

// ---- Content

void EventShortTimeController::NeedBundlesOfMissions() {
    ConfigManager& tables = *ConfigManager::instance();
    for (const char* bundle : {kDataBundle, "CardSystem.qzobj", "CardAwakenSystem.qzobj"}) Need(bundle);
    Need(CurEvent.BundleConfigName);
    MissingBundles missing;
    MissingBundles::Names cached;
    for (int id = 1; id <= EST_NumberMissionDownload; ++id) {
        const BattleConfig* battle =
            tables.EST_configBattle.Get()->GetConfigByID(id, true, MissionType::Normal);
        if (!battle) continue;
        for (const auto& zombies : DSystem::instance()->GetZombieBunldeNeedDownload(
                 *battle, *tables.EST_configMissionV2.Get(), cached, false))
            Need(zombies + ".qzobj");
        missing.AddSceneAt(battle->idPosition);
    }
    for (const ItemConfig* gun : *tables.configItem()) missing.AddGun(gun->idItem);
    for (const std::string& name : missing.All()) Need(name + ".qzobj");
}

// The tables that an event has before anybody enters it.
Routine<bool> EventShortTimeController::LoadConfigs() {
    assetBundleConfig = co_await FetchBundle(CurEvent.BundleConfigName);
    if (!assetBundleConfig) {
        engine::log::Warning("Null www " + CurEvent.BundleConfigName);
        co_return false;
    }
    ConfigManager& tables = *ConfigManager::instance();
    const std::pair<VAzaveziru::ConfigSlotBase*, const char*> first[] = {
        {&tables.EST_configBattle, "ConfigBattleUpBurningTown"},
        {&tables.EST_configMissionV2, "ConfigMission2"},
        {&tables.ConfigEventShortTimeMilestone, "ConfigEventShortTimeMilestone"},
        {&tables.ConfigESTLeaderboard, "ConfigESTLeaderboard"}};
    for (const auto& [slot, name] : first)
        VAzaveziru::ConfigLoader::LoadConfigDirect(*slot, *assetBundleConfig, name);
    theme = assetBundleConfig->Contains("EST_Token_" + CurEvent.Theme) ? CurEvent.Theme : "";
    co_return true;
}

Routine<> EventShortTimeController::LoadBundle() {
    const Bundle data = co_await FetchBundle(kDataBundle);
    if (!data) co_return;
    AtlasRGB = data->Load<engine::PictureAtlas>("Event_RGB_Atlas");
    AtlasRGBA = data->Load<engine::PictureAtlas>("Event_RGBA_Atlas");
    for (const auto& atlas : {AtlasRGB, AtlasRGBA}) AtlasLoader::CacheAtlasCDN(atlas);
}

}  // namespace Orvale
