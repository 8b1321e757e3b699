#include "ui/screens/mission/download_scene_ugui_ctrl.h"

#include <algorithm>

#include "core/event_manager.h"
#include "core/is_one_of.h"
#include "engine/core/per_run.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "loading/download_manager.h"
#include "loading/silent_partial_download_controller.h"
#include "meta/tower/tower_info_view.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "terms/shared_text.h"
#include "ui/actions/mission_actions.h"
#include "ui/game_director.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

DESCRIBE(DownloadSceneUGUICtrl, _btnDownload, Capacity, _progressDownloadValue, _progressDownloadSizeDetail,
         OnDownloadClick, OnDownloadAllClick)

namespace {

// What any panel has asked for. It outlives them.
struct RunningDownload {
    bool isRunning = false, isOfAll = false;
    std::vector<std::string> files;
};
engine::PerRun<RunningDownload> onItsWay;

}  // namespace

bool DownloadSceneUGUICtrl::IsDownloading() { return onItsWay->isRunning; }

bool DownloadSceneUGUICtrl::IsForTower() const {
    return _downloadViewType == Screen_TowerInfoView::DescribedType().name;
}

void DownloadSceneUGUICtrl::CheckDownloadScene(const Names& scenes, const engine::TypeInfo& screen,
                                               const Names& others, const Names& guns) {
    Names asked;
    for (const Names* names : {&scenes, &others, &guns})
        for (const std::string& name : *names) asked.push_back(name + ".qzobj");
    if (asked.empty()) return;
    bundleShow = std::move(asked);
    _downloadViewType = screen.name;
    Object().SetActive(true);
    if (!DSystem::instance()->downloading)
        onItsWay->isRunning = false;  // it has failed, or its panel has gone

    const auto isComing = [](const std::string& file) { return IsOneOf(file, onItsWay->files); };
    const auto isCached = [](const std::string& file) {
        return DownloadManager::Instance()->IsBundleCached(file);
    };
    if (IsDownloading() && (onItsWay->isOfAll || std::ranges::all_of(bundleShow, isComing))) {
        ShowDownloading();
        DownloadSceneAndBundles();
    } else {
        ShowDownload();
        if (!IsDownloading() && std::ranges::all_of(bundleShow, isCached)) Hide();
    }
}

void DownloadSceneUGUICtrl::ShowDownload() {
    _btnDownload->SetActive(true);
    _progressDownloadValue->SetActive(false);
    _progressDownloadSizeDetail->SetActive(false);
    Capacity->SetActive(true);
    Capacity->SetText(DownloadManager::Instance()->GetTotalSize(bundleShow));
}

void DownloadSceneUGUICtrl::ShowDownloading() {
    _btnDownload->SetActive(false);
    _progressDownloadValue->SetActive(true);
    _progressDownloadSizeDetail->SetActive(true);
    Capacity->SetActive(false);
}

// ---- On the way

void DownloadSceneUGUICtrl::OnDownloadClick() {
    if (!WatchedDownload::MayBegin(IsDownloading())) return;
    onItsWay->isOfAll = false;
    onItsWay->files = bundleShow;
    Begin();
    const int mission = IsForTower() ? TowerInfoView::CurTower() : DSystem::instance()->curBattleIDSelect;
    AppsflyerEventTracking::TrackEventDownloadStart(mission, IsForTower() ? "TOWER" : "MISSION");
}

void DownloadSceneUGUICtrl::OnDownloadAllClick() {
    if (!WatchedDownload::MayBegin(IsDownloading())) return;
    onItsWay->isOfAll = true;
    onItsWay->files = DownloadManager::Instance()->GetAllBundles();
    Begin();
}

void DownloadSceneUGUICtrl::Begin() {
    watch.Begin();
    onItsWay->isRunning = true;
    ShowDownloading();
    DownloadSceneAndBundles();  // what is on the device is there at once
}

void DownloadSceneUGUICtrl::DownloadSceneAndBundles() {
    DSystem::instance()->DownloadBundles(Object(), onItsWay->files, [this] { DownloadDone(); });
    if (const auto& ahead = *SilentPartialDownloadController::Instance)
        ahead->CanceledDownloadBundles(onItsWay->files);
}

void DownloadSceneUGUICtrl::OnFrame() {
    if (!IsDownloading()) return;
    DownloadManager& downloads = *DownloadManager::Instance();
    const int percent = engine::ToInt(100 * downloads.ProgressOfBundles(bundleShow));
    _progressDownloadValue->SetText("{0}... {1}%", DUtil::GetString(SharedText::kLoading), percent);
    _progressDownloadSizeDetail->SetText("( {0} )", downloads.GetDownloadBundleDetail());
    watch.Update(
        Object(), [this] { DownloadSceneAndBundles(); },
        [this] {
            *onItsWay = {};
            ShowDownload();
        });
}

// A panel that shows its button again is about another battle.
void DownloadSceneUGUICtrl::DownloadDone() {
    if (!IsDownloading()) return;
    WatchedDownload::KeepContent(onItsWay->files);
    onItsWay->isRunning = false;
    const int mission = IsForTower() ? TowerInfoView::CurTower() : DSystem::instance()->curBattleIDSelect;
    AppsflyerEventTracking::TrackEventDownloadEnd(mission, IsForTower() ? "TOWER" : "MISSION",
                                                  DownloadManager::Instance()->GetTotalSize(bundleShow));
    if (_btnDownload->IsActive()) return;
    Hide();
    GameDirector::Events().HandleEvent(
        DownloadSceneActionEvent(DownloadSceneAction::DownloadDone, {"currentView=" + _downloadViewType}));
}

}  // namespace Orvale
