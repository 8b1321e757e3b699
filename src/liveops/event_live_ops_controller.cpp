#include "liveops/event_live_ops_controller.h"

#include <algorithm>
#include <tuple>

#include "engine/text/text.h"
#include "game/save/stored_value.h"
#include "liveops/event_icon.h"
#include "liveops/event_timer.h"
#include "liveops/lucky_wheel/pop_up_elo_lucky_wheel_intro.h"
#include "liveops/real_time_controller.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "loading/download_manager.h"
#include "shop/offer_popups.h"
#include "ui/gui_manager.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"

// What is going on, and the icon.
namespace Orvale {

using engine::NextFrame, engine::Routine;

DESCRIBE(EventLiveOpsController, MissionUnlock, CurMyState, CurEventName, IsActivated)

namespace {

using Record = ConfigEventLiveOpsRecord;

constexpr int kMissionOfIcon = 10;
constexpr std::int64_t kSecondsBetweenIntros = 12 * 3600;
constexpr StoredText kPopupQueue{
    {"ELO_PopupQueue", Space::Normal}};  // lucky wheels, the next to announce first

const Record* FindByName(const std::vector<Record>& events, std::string_view name) {
    const auto found = std::ranges::find(events, name, &Record::EventName);
    return found == events.end() ? nullptr : &*found;
}

}  // namespace

EventLiveOpsController::EventLiveOpsController() : EventFrame(POS_IN_MAP, kMissionOfIcon) {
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
    if (configEventLiveOpsLocal) {
        InitEventsLocal();
        if (IsOpenToEvents()) co_await InitEventsLiveOps();
    }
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
        Announce();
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
    if (CurMyState == MyState::Activated && IsMapShown()) DropEndedEvents();
    if (CurMyState == MyState::WatingToNextEvent && EventLiveOpsCounting->IsActivated(CacheTimeSec))
        FetchEvent();
}

void EventLiveOpsController::DropEndedEvents() {
    const auto isOver = [this](const Record& event) { return !event.IsActivated(CacheTimeSec); };
    if (std::erase_if(ListEventLiveOpsActivated, isOver) == 0) return;
    std::erase_if(ListEventLuckyWheelActivated, isOver);
    ListEventLiveOpsActivated.empty() ? SetMyState(MyState::EndEvent) : RefreshIcon();
}

// ---- Who runs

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

// ---- The announcement of a lucky wheel: once in a run, and once in half a day for each

void EventLiveOpsController::Announce() {
    if (PopUp_ELO_LuckyWheelIntro::IntroShowed()) return;
    showIntro.Stop();
    showIntro = StartRoutine(WaitToShowIntro());
}

std::vector<std::string> EventLiveOpsController::WheelsToAnnounce() {
    auto wheels = ListEventLuckyWheelActivated;
    std::ranges::stable_sort(
        wheels, {}, [](const Record& event) { return std::pair(!event.IsLocal, event.EventStartTimeStamp); });
    auto queue = engine::Split(kPopupQueue.Get(), "|", engine::EmptyParts::Drop);
    std::erase_if(queue, [&](const std::string& name) { return !FindByName(wheels, name); });
    const auto unknown = std::ranges::find_if(
        wheels, [&](const Record& event) { return std::ranges::count(queue, event.EventName) == 0; });
    if (unknown != wheels.end()) queue.insert(queue.begin(), unknown->EventName);
    if (queue.empty()) return {};
    const auto* progress = ProgressOf<EventLiveOpsLuckyWheelData>(queue.front());
    const bool isDue = progress && progress->NextPopupTimer < RealTimeController::Seconds() &&
                       DownloadManager::Instance()->GetBundle(FindByName(wheels, queue.front())->BundleIntro);
    return isDue ? queue : std::vector<std::string>();
}

bool EventLiveOpsController::InitPopupLuckyWheelIntroData() {
    std::vector<std::string> queue = WheelsToAnnounce();
    if (queue.empty()) return false;
    const std::string name = queue.front();
    const auto& intro = FindByName(ListEventLuckyWheelActivated, name)->BundleIntro;
    map_PopUp_ELO_LuckyWheelIntroObject =
        LuckyWheelIntro::Of(name, *DownloadManager::Instance()->GetBundle(intro));
    ProgressOf<EventLiveOpsLuckyWheelData>(name)->NextPopupTimer =
        RealTimeController::Seconds() + kSecondsBetweenIntros;
    std::ranges::rotate(queue, queue.begin() + 1);
    kPopupQueue.Set(engine::Join(queue, "|"));
    Save();
    return true;
}

Routine<> EventLiveOpsController::WaitToShowIntro() {
    while (EventShortTimeController::IsInSpecialSpace()) co_await NextFrame();
    if (!WheelsToAnnounce().empty())
        OfferPopups::Suggest(
            {OfferPopups::Name::GENERAL, Popup_ELO_LuckyWheelIntroView::DescribedType(),
             [this] { return !QuickTutorial::IsPlaying() && InitPopupLuckyWheelIntroData(); }});
}

}  // namespace Orvale
