#include "liveops/event_frame.h"

#include <algorithm>
#include <array>

#include "debug/cheats/fast_play.h"
#include "engine/core/log.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "liveops/event_icon.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/real_time_controller.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "loading/download_manager.h"
#include "ui/screens/map/control_map_view.h"

namespace Orvale {

using engine::NextFrame, engine::Routine;

DESCRIBE(EventFrame, EventIcon, OnEventIconClick)

namespace {

std::array<engine::Ref<EventFrame>, 2> Frames() {
    return {EventLiveOpsController::Instance, EventShortTimeController::Instance};
}

}  // namespace

// ---- The icon

void EventFrame::PutIconsOnMap() {
    for (const auto& frame : Frames())
        if (frame) frame->StartRoutine(frame->CheckIconAvailableOnMap());
}

void EventFrame::TakeIconsOffMap() {
    for (const auto& frame : Frames())
        if (frame && frame->EventIcon) frame->EventIcon->RevertParrent();
}

Routine<> EventFrame::CheckIconAvailableOnMap() {
    while (!IsAwake()) co_await NextFrame();
    const auto& map = ControlMapView::instance();
    const auto place = map ? map->Slot(posInMap) : nullptr;
    if (place && EventIcon) EventIcon->PutOn(*place);
}

// ---- The gates

bool EventFrame::IsMapShown() {
    return ControlMapView::instance() && ControlMapView::instance()->Object().IsActive();
}

Routine<> EventFrame::WaitUntilPossible() const {
    const auto isClockTrusted = [] {
        return RealTimeController::Instance && RealTimeController::Instance->Verified();
    };
    const auto hasWonEnough = [this] {
        return GameHub::instance()->userData->battleCompleted.Max() >= missionUnlockIcon;
    };
    while (!DownloadManager::IsInited() || !isClockTrusted() || !hasWonEnough() || !IsMapShown())
        co_await NextFrame();
}

// ---- Bundles

void EventFrame::Need(const std::string& bundle) {
    if (!bundle.empty() && std::ranges::count(BUNDLES, bundle) == 0) BUNDLES.push_back(bundle);
}

bool EventFrame::AreBundlesCached() const {
    return std::ranges::all_of(
        BUNDLES, [](const auto& bundle) { return DownloadManager::Instance()->IsBundleCached(bundle); });
}

Routine<EventFrame::Bundle> EventFrame::FetchBundle(std::string bundle) {
    co_await DownloadManager::Instance()->WaitDownload(bundle);
    const Bundle fetched = DownloadManager::Instance()->GetBundle(bundle);
    if (!fetched) engine::log::Info("--> elo: " + bundle + " has not come");
    co_return fetched;
}

// ---- Each second

void EventFrame::OnFrame() {
    const auto& clock = RealTimeController::Instance;
    if (!clock || !clock->Verified() || clock->RealTimestampSec() == CacheTimeSec) return;
    CacheTimeSec = clock->RealTimestampSec();
    OnSecond();
}

void EventFrame::OnCheatTime() {
    StopAllRoutines();
    CacheTimeSec = 0;
    OnFrame();
    StartRoutine(BeginAnew());
}

Routine<> EventFrame::BeginAnew() {
    co_await Begin();
    if (const auto& console = FastPlay::instance()) console->Answer(StateText());
}

}  // namespace Orvale
