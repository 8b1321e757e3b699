#include "liveops/event_live_ops_controller.h"

#include <algorithm>
#include <tuple>

#include "engine/core/log.h"
#include "engine/text/format.h"
#include "game/helpers/game_text.h"
#include "game/trade.h"
#include "liveops/event_icon.h"
#include "liveops/event_timer.h"
#include "liveops/real_time_controller.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "loading/download_manager.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/screens.h"

// Finds out which live events run, notices when they end, and keeps the icon on the map up to date.
namespace Orvale {

using engine::NextFrame, engine::Routine;

DESCRIBE(EventLiveOpsController, MissionUnlock, CurMyState, CurEventName, IsActivated)

namespace {

using Record = ConfigEventLiveOpsRecord;

// The mission that the player has to win before the controller starts. This is long before the first event
// (MissionUnlock), so that the content is downloaded in time.
constexpr int kMissionOfIcon = 10;

const Record* FindByName(const std::vector<Record>& events, std::string_view name) {
    const auto found = std::ranges::find(events, name, &Record::EventName);
    return found == events.end() ? nullptr : &*found;
}

// Warns developers who have added a kind of event to EventID, but have not registered an EventKind. All ids
// after that of the short-time event are live events.
void ReportKindsWithoutRecord() {
    for (const auto& kind : DescribedEnum(EventID{}).members)
        if (kind.value > engine::Index(EventID::EVENT_SHORT_TIME) && !EventKind::Of(EventID(kind.value)))
            engine::log::Error("No folder registers an EventKind for " + kind.name +
                               ": these events never start");
}

}  // namespace

EventLiveOpsController::EventLiveOpsController() : EventOnMap(POS_IN_MAP, kMissionOfIcon) {
    // Events also give cards, and need the bundles of the card system for this.
    BUNDLES = {BUNDLEDATA, "CardSystem.qzobj", "CardAwakenSystem.qzobj"};
}
EventLiveOpsController::~EventLiveOpsController() = default;

void EventLiveOpsController::OnCreate() {
    Instance = this;
    RefreshIcon();
}

Routine<> EventLiveOpsController::Begin() {
    ReadExclusiveSkins();
    SetMyState(MyState::None);
    co_await WaitUntilPossible();
    SetMyState(MyState::DownloadFirstBundle);
    co_await CheckIconAvailableOnMap();
    FetchEvent();
}

// ---- Finding out which events run

void EventLiveOpsController::FetchEvent() {
    if (!Instance) return;
    Instance->work.Stop();
    Instance->work = Instance->StartRoutine(Instance->DoCheckingEvent());
}

// If the schedule or a bundle can't be downloaded, the routine ends early. The map calls FetchEvent each time
// that it is loaded, so the game tries again then.
Routine<> EventLiveOpsController::DoCheckingEvent() {
    co_await WaitUntilPossible();  // Begin has waited already, but the map can call FetchEvent earlier
    co_await DownloadFirstBundleELO();
    SetMyState(MyState::CheckingEvent);
    ListAllEventLiveOps.clear();
    ReportKindsWithoutRecord();
    if (configEventLiveOpsLocal) {
        InitEventsLocal();
        if (IsOpenToEvents()) co_await InitEventsLiveOps();
    }
    std::erase_if(ListAllEventLiveOps,
                  [](const Record& event) { return !EventKind::Of(event.EventLiveOpsType); });
    SetListEventLiveOpsActivated();
    // Past events are loaded, too, because their skins are exclusive now.
    for (const Record& event : ListAllEventLiveOps) {
        Need(event.BundleConfigName);
        Need(event.BundleIntro);
    }
    if (!ListEventLiveOpsActivated.empty()) {
        if (!AreBundlesCached()) co_return SetMyState(MyState::WaitingDownloadBundle);
        co_return co_await FinishDownload();
    }
    SetNextEventLiveOps();
    if (!EventLiveOpsCounting) co_return;  // no known event is still to come
    SetMyState(MyState::WatingToNextEvent);
    // The bundles of the next event are downloaded now, so that the player can open it at once when it
    // begins.
    const auto bundles = BUNDLES;  // a copy, so that BUNDLES may change during the downloads
    for (const std::string& bundle : bundles) co_await FetchBundle(bundle);
    if (AreBundlesCached()) co_await DoLoadBundle();
}

// The list is sorted by kind. Events of the same kind begin with the built-in ones, and are then sorted by
// their start.
void EventLiveOpsController::SetListEventLiveOpsActivated() {
    EventLiveOpsCounting.reset();
    ListEventLiveOpsActivated.clear();
    for (const Record& event : ListAllEventLiveOps)
        if (event.IsActivated(RealTimeController::Seconds()) &&
            !FindByName(ListEventLiveOpsActivated, event.EventName))
            ListEventLiveOpsActivated.push_back(event);
    std::ranges::stable_sort(ListEventLiveOpsActivated, {}, [](const Record& event) {
        return std::tuple(event.EventLiveOpsType, !event.IsLocal, event.EventStartTimeStamp);
    });
}

void EventLiveOpsController::SetNextEventLiveOps() {
    EventLiveOpsCounting.reset();
    for (const Record& event : ListAllEventLiveOps)
        if (event.EventStartTimeStamp > RealTimeController::Seconds() &&
            (!EventLiveOpsCounting || event.EventStartTimeStamp < EventLiveOpsCounting->EventStartTimeStamp))
            EventLiveOpsCounting = event;
}

void EventLiveOpsController::SetMyState(MyState state) {
    if (CurMyState == state) return;
    CurMyState = state;
    if (state == MyState::EndEvent) return FetchEvent();
    if (state == MyState::Activated) {
        LoadData();
        for (const EventKind& kind : EventKind::All())
            if (kind.announce) kind.announce();
    }
    RefreshIcon();
}

// The state, and the seconds until the next event begins or the last event ends; 0 if neither is known.
std::string EventLiveOpsController::StateText() const {
    const std::optional<std::int64_t> nextChange =
        EventLiveOpsCounting ? std::optional(EventLiveOpsCounting->EventStartTimeStamp) : CountdownEnd();
    return engine::Format("{0} {1}", CurMyState,
                          nextChange ? *nextChange - RealTimeController::Seconds() : 0);
}

// ---- Each second

void EventLiveOpsController::OnSecond() {
    MatureExclusiveSkins(CacheTimeSec);  // CacheTimeSec is the present second
    // The prizes belong to the player's normal game, and wait while he plays the Outbreak.
    if (IsMapShown() && !EventShortTimeController::IsInSpecialSpace()) OweUnclaimed();
    if (CurMyState == MyState::Activated && IsMapShown()) DropEndedEvents();
    // In the state WatingToNextEvent, EventLiveOpsCounting is never empty.
    if (CurMyState == MyState::WatingToNextEvent && EventLiveOpsCounting->IsActivated(CacheTimeSec))
        FetchEvent();
}

// Events that end during a battle stay in the list until the player is back on the map.
void EventLiveOpsController::DropEndedEvents() {
    const auto isOver = [this](const Record& event) { return !event.IsActivated(CacheTimeSec); };
    if (std::erase_if(ListEventLiveOpsActivated, isOver) == 0) return;
    if (ListEventLiveOpsActivated.empty())
        SetMyState(MyState::EndEvent);
    else
        RefreshIcon();
}

// The screen of an event doesn't open any more when the event is over. So prizes that the player won there
// but didn't claim become owed prizes, which he gets on the map.
void EventLiveOpsController::OweUnclaimed() {
    for (const auto& data : AllProgress()) {
        if (IsOn(data->EventName)) continue;
        // The prizes now count as claimed. That is safe, because the free trade below never fails.
        const std::vector<Prize> prizes = data->TakeUnclaimed();
        if (prizes.empty()) continue;
        Trade{}.Make([&] {
            for (const Prize& prize : prizes) OwedPrizes::Add(prize);
            Save();
        });
    }
}

// ---- Which events run now

// The saved progress also knows the end of events that are no longer in the lists.
bool EventLiveOpsController::IsOn(std::string_view eventName) {
    const auto& clock = RealTimeController::Instance;
    const SingleData* const data = GetEventLiveOpsSingleData(eventName);
    return data && clock && clock->Verified() && clock->RealTimestampSec() <= data->EventEndTimeStamp;
}

void EventLiveOpsController::TellThatItIsOver() { DMessageBox::Tell(SharedText::kEventIsOver); }

const Record* EventLiveOpsController::GetActivatedConfigEventLiveOpsRecord(EventID kind) {
    if (!Instance) return nullptr;
    const auto& running = Instance->ListEventLiveOpsActivated;
    const auto found = std::ranges::find(running, kind, &Record::EventLiveOpsType);
    return found == running.end() ? nullptr : &*found;
}

const Record* EventLiveOpsController::GetCurConfigEventLiveOpsRecord() const {
    return FindByName(ListEventLiveOpsActivated, CurEventName);
}

std::optional<std::int64_t> EventLiveOpsController::CountdownEnd() const {
    std::optional<std::int64_t> end;
    for (const Record& event : ListEventLiveOpsActivated)
        if (!event.IsEndless()) end = std::max(end.value_or(0), event.EventEndTimeStamp);
    return end;
}

// ---- The icon

bool EventLiveOpsController::IsWaitingForBundle() {
    return Instance && Instance->CurMyState == MyState::WaitingDownloadBundle;
}

void EventLiveOpsController::RefreshIcon() {
    if (!EventIcon) return;
    EventIcon->Show(IsUnlocked(), IsWaitingForBundle());
    EventIcon->timer->CountTo(IsUnlocked() ? CountdownEnd() : std::nullopt);
}

void EventLiveOpsController::OnEventIconClick() {
    if (IsActivated()) return GUIManager::instance()->ShowView<Screen_EventLiveOpsView>();
    if (!IsWaitingForBundle()) return;
    EventIcon->DownloadBundle(BUNDLES);
    LoadBundle();  // waits for the download
}

void EventLiveOpsController::LoadBundle() {
    work.Stop();
    work = StartRoutine(FinishDownload());
}

Routine<> EventLiveOpsController::FinishDownload() {
    const bool isLoaded = co_await DoLoadBundle();
    if (isLoaded) SetMyState(MyState::Activated);
}

}  // namespace Orvale
