#include "liveops/event_on_map.h"

#include <algorithm>
#include <array>

#include "core/is_one_of.h"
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

DESCRIBE(EventOnMap, EventIcon, OnEventIconClick)

namespace {

std::array<engine::Ref<EventOnMap>, 2> BothControllers() {
    return {EventLiveOpsController::Instance, EventShortTimeController::Instance};
}

}  // namespace

// ---- The icon

void EventOnMap::PutIconsOnMap() {
    for (const auto& controller : BothControllers())
        if (controller) controller->StartRoutine(controller->CheckIconAvailableOnMap());
}

void EventOnMap::TakeIconsOffMap() {
    for (const auto& controller : BothControllers())
        if (controller && controller->EventIcon) controller->EventIcon->RevertParrent();
}

Routine<> EventOnMap::CheckIconAvailableOnMap() {
    while (!IsAwake()) co_await NextFrame();
    const auto& map = ControlMapView::instance();
    const auto place = map ? map->Slot(posInMap) : nullptr;
    if (place && EventIcon) EventIcon->PutOn(*place);
}

// ---- What has to be true before events begin

bool EventOnMap::IsMapShown() {
    return ControlMapView::instance() && ControlMapView::instance()->Object().IsActive();
}

Routine<> EventOnMap::WaitUntilPossible() const {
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

void EventOnMap::Need(const std::string& bundle) {
    if (!bundle.empty() && !IsOneOf(bundle, BUNDLES)) BUNDLES.push_back(bundle);
}

bool EventOnMap::AreBundlesCached() const {
    return std::ranges::all_of(
        BUNDLES, [](const auto& bundle) { return DownloadManager::Instance()->IsBundleCached(bundle); });
}

Routine<EventOnMap::Bundle> EventOnMap::FetchBundle(std::string bundle) {
    co_await DownloadManager::Instance()->WaitDownload(bundle);
    const Bundle fetched = DownloadManager::Instance()->GetBundle(bundle);
    if (!fetched) engine::log::Info("--> elo: " + bundle + " has not been loaded");
    co_return fetched;
}

// ---- Each second

void EventOnMap::OnFrame() {
    const auto& clock = RealTimeController::Instance;
    if (!clock || !clock->Verified() || clock->RealTimestampSec() == CacheTimeSec) return;
    CacheTimeSec = clock->RealTimestampSec();
    OnSecond();
}

void EventOnMap::OnCheatTime() {
    StopAllRoutines();
    CacheTimeSec = 0;  // makes OnFrame call OnSecond in any case
    OnFrame();         // ends the events that are over at the new time, before the controller starts anew
    StartRoutine(BeginAnew());
}

Routine<> EventOnMap::BeginAnew() {
    co_await Begin();
    if (const auto& console = FastPlay::instance()) console->Answer(StateText());
}

}  // namespace Orvale
