#include "battle/battle_statistics.h"
#include "config/config_manager.h"
#include "config/tables/screens/config_icon_on_map_ui.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/host/application.h"
#include "engine/net/web_request.h"
#include "engine/scene/scene.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "loading/download_manager.h"
#include "loading/loading_manager.h"
#include "loading/transition_manager.h"
#include "net/network_infos.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/map/control_map_view.h"

namespace Orvale {

namespace {

constexpr float kStatusTimeLimit = 12;  // seconds

// The development server can be reached without a network.
bool IsServerOnThisMachine() {
    const std::string url = NetworkInfos::CdnUrl("");
    const std::string_view host = std::string_view(url).substr(url.find("//") + 2);
    return host.starts_with("localhost") || host.starts_with("127.");
}

}  // namespace

bool DSystem::isNetworkAvailable() const {
    if (!NetworkInfos::HasCdnServer()) return true;
    return isNetworkAvailable_private &&
           (IsServerOnThisMachine() || engine::Application::IsNetworkReachable());
}

// Asks the content server for its status file. The server works if the file contains "alive".
engine::Routine<bool> DSystem::QuickCheckNetwork() {
    if (!NetworkInfos::HasCdnServer()) {
        isNetworkAvailable_private = true;
        co_return true;
    }
    engine::WebQuery query;
    query.url = NetworkInfos::CdnUrl("qzstatus.qzobj");
    const auto request = engine::WebRequests::Send(query);
    const float end = engine::Time::UnscaledNow() + kStatusTimeLimit;
    while (!request->IsDone() && engine::Time::UnscaledNow() <= end) co_await engine::NextFrame();
    isNetworkAvailable_private = request->Succeeded() && request->Body().find("alive") != std::string::npos;
    if (!request->IsDone()) request->Cancel();
    if (!isNetworkAvailable_private) engine::log::Warning("--> network: quick check is unavailable");
    // The server's list of bundles could not be fetched before.
    if (isNetworkAvailable() && DownloadManager::Instance()->isFailToLoadOrDownloadBMData)
        DownloadManager::Instance()->Init();
    co_return isNetworkAvailable_private;
}

// Runs QuickCheckNetwork for callers that are no routines. `then` runs only if `owner` still exists.
void DSystem::QuickCheckNetworkShell(engine::Ref<engine::SceneObject> owner, std::function<void(bool)> then) {
    using Then = std::shared_ptr<std::function<void(bool)>>;
    const auto check = [](DSystem* game, engine::Ref<engine::SceneObject> owner,
                          Then then) -> engine::Routine<> {
        const bool isAlive = co_await game->QuickCheckNetwork();
        if (owner && *then) (*then)(isAlive);
    };
    StartRoutine(check(this, owner, std::make_shared<Then::element_type>(std::move(then))));
}

// The map is there, perhaps below other screens.
bool DSystem::IsWorldMapEnable() const {
    return ControlMapView::instance() && ControlMapView::instance()->Object().IsActive();
}

// The map is there, no screen covers it, and the player has unlocked the daily gift.
bool DSystem::IsWorldMapActive() const {
    const int firstMission =
        ConfigManager::instance()->configIconOnMapUI()->GetMissionUnlockByFunctionName("DailyBonus");
    return userData->HighestMissionWonId() >= firstMission && IsWorldMapEnable() &&
           GuiManager::instance()->CheckOnWorldMap();
}

// Whether the title screen shows, or a load that doesn't wait for the player's touch.
bool DSystem::IsFirstLoading() const {
    const auto& play = TransitionManager::instance()->BtnPlay;
    const Loading* load = LoadingManager::instance()->CurrentLoading();
    return (play && play->IsActive()) || (load && !load->WaitsForTouch());
}

engine::Routine<> DSystem::WaitWorldMap() {
    co_await engine::Seconds(1);
    while (!IsWorldMapActive()) co_await engine::Seconds(2);
}

engine::Routine<> DSystem::WaitInternetOnFirstLoadingOrWorldMap() {
    co_await engine::Until(
        [this] { return isNetworkAvailable() && (IsWorldMapActive() || IsFirstLoading()); });
}

void DSystem::StartSceneLoading() { AppsflyerEventTracking::TrackEventLoadingStart(); }

// Tells analytics how long the load before or after a battle took. A load from map to map, and the modes that
// analytics have no name for, are not reported.
void DSystem::EndSceneLoading() {
    constexpr int kNoMission = -1;
    const bool isMap = curSceneID == SceneID::Map;
    if (isMap) BattleStatistics::dicBulShtCo->clear();  // the bullets that each gun has fired
    const bool wasOnMap = isMap && engine::Scenes::Active()->Name() == "Map";
    if (wasOnMap || AppsflyerEventTracking::MissionTypeText(missiontype()).empty())
        return AppsflyerEventTracking::ForgetLoadingStart();
    const int mission =
        missiontype() == MissionType::RaidBoss_QZ2 ? kNoMission : GetCurMissionSelect().battleInfoID;
    AppsflyerEventTracking::TrackEventLoadingEnd(mission, missiontype(),
                                                 isMap ? "END BATTLE" : "START BATTLE", "SUCCESS");
}

}  // namespace Orvale
