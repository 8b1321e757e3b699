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

// What is going on, and the icon.
namespace Orvale {

using engine::NextFrame, engine::Routine;

DESCRIBE(EventLiveOpsController, MissionUnlock, CurMyState, CurEventName, IsActivated)

namespace {

using Record = ConfigEventLiveOpsRecord;

constexpr int kMissionOfIcon = 10;

const Record* FindByName(const std::vector<Record>& events, std::string_view name) {
    const auto found = std::ranges::find(events, name, &Record::EventName);
    return found == events.end() ? nullptr : &*found;
}

void ReportKindsWithoutRecord() {
    for (const auto& kind : DescribedEnum(EventID{}).members)
        if (kind.value > engine::Index(EventID::EVENT_SHORT_TIME) && !EventKind::Of(EventID(kind.value)))
            engine::log::Error("No folder registers an EventKind for " + kind.name +
                               ": these events never start");
}

}  // namespace

EventLiveOpsController::EventLiveOpsController() : EventOnMap(POS_IN_MAP, kMissionOfIcon) {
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

// ---- Looking what is going on

void EventLiveOpsController::FetchEvent() {
    if (!Instance) return;
    Instance->work.Stop();
    Instance->work = Instance->StartRoutine(Instance->DoCheckingEvent());
}

// Whatever doesn't come ends it: the next load of the map tries again.
Routine<> EventLiveOpsController::DoCheckingEvent() {
    co_await WaitUntilPossible();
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
    for (const Record& event : ListAllEventLiveOps) {
        Need(event.BundleConfigName);
        Need(event.BundleIntro);
    }
    if (!ListEventLiveOpsActivated.empty()) {
        if (!AreBundlesCached()) co_return SetMyState(MyState::WaitingDownloadBundle);
        co_return co_await FinishDownload();
    }
    SetNextEventLiveOps();
    if (!EventLiveOpsCounting) co_return;
    SetMyState(MyState::WatingToNextEvent);
    // What comes next is fetched ahead, and then opens without a download.
    const auto ahead = BUNDLES;
    for (const std::string& bundle : ahead) co_await FetchBundle(bundle);
    if (AreBundlesCached()) co_await DoLoadBundle();
}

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
    if (std::exchange(CurMyState, state) == state) return;
    if (state == MyState::EndEvent) return FetchEvent();
    if (state == MyState::Activated) {
        LoadData();
        for (const EventKind& kind : EventKind::All())
            if (kind.announce) kind.announce();
    }
    RefreshIcon();
}

std::string EventLiveOpsController::StateText() const {
    const std::optional<std::int64_t> end =
        EventLiveOpsCounting ? std::optional(EventLiveOpsCounting->EventStartTimeStamp) : CountdownEnd();
    return engine::Format("{0} {1}", CurMyState, end ? *end - RealTimeController::Seconds() : 0);
}

// ---- Each second

void EventLiveOpsController::OnSecond() {
    MatureExclusiveSkins(CacheTimeSec);
    if (IsMapShown() && !EventShortTimeController::IsInSpecialSpace()) OweUnclaimed();
    if (CurMyState == MyState::Activated && IsMapShown()) DropEndedEvents();
    if (CurMyState == MyState::WatingToNextEvent && EventLiveOpsCounting->IsActivated(CacheTimeSec))
        FetchEvent();
}

void EventLiveOpsController::DropEndedEvents() {
    const auto isOver = [this](const Record& event) { return !event.IsActivated(CacheTimeSec); };
    if (std::erase_if(ListEventLiveOpsActivated, isOver) == 0) return;
    ListEventLiveOpsActivated.empty() ? SetMyState(MyState::EndEvent) : RefreshIcon();
}

// What can no longer be claimed on an event's screen comes on the map.
void EventLiveOpsController::OweUnclaimed() {
    for (const auto& data : AllProgress()) {
        if (IsOn(data->EventName)) continue;
        const std::vector<Prize> prizes = data->TakeUnclaimed();
        if (prizes.empty()) continue;
        Trade{}.Make([&] {
            for (const Prize& prize : prizes) OwedPrizes::Add(prize);
            Save();
        });
    }
}

// ---- Which events run now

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
    LoadBundle();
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
