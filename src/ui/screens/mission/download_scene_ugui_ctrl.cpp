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

// The download that any of the panels has started. There is only one at a time, and it outlives its panel.
struct RunningDownload {
    bool isRunning = false;
    bool isOfAll = false;  // all content of the game
    std::vector<std::string> files;
};
engine::PerRun<RunningDownload> currentDownload;

}  // namespace

bool DownloadSceneUGUICtrl::IsDownloading() { return currentDownload->isRunning; }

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
    // The download can have ended without a call of DownloadDone: it has failed, or its panel is gone.
    if (!DSystem::instance()->downloading) currentDownload->isRunning = false;

    const auto isComing = [](const std::string& file) { return IsOneOf(file, currentDownload->files); };
    const auto isCached = [](const std::string& file) {
        return DownloadManager::Instance()->IsBundleCached(file);
    };
    if (IsDownloading() && (currentDownload->isOfAll || std::ranges::all_of(bundleShow, isComing))) {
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

// ---- The download

void DownloadSceneUGUICtrl::OnDownloadClick() {
    if (!WatchedDownload::MayBegin(IsDownloading())) return;
    currentDownload->isOfAll = false;
    currentDownload->files = bundleShow;
    Begin();
    const int mission = IsForTower() ? TowerInfoView::CurTower() : DSystem::instance()->curBattleIDSelect;
    AppsflyerEventTracking::TrackEventDownloadStart(mission, IsForTower() ? "TOWER" : "MISSION");
}

void DownloadSceneUGUICtrl::OnDownloadAllClick() {
    if (!WatchedDownload::MayBegin(IsDownloading())) return;
    currentDownload->isOfAll = true;
    currentDownload->files = DownloadManager::Instance()->GetAllBundles();
    Begin();
}

void DownloadSceneUGUICtrl::Begin() {
    watch.Begin();
    currentDownload->isRunning = true;
    ShowDownloading();
    DownloadSceneAndBundles();  // if all files are on the device already, this calls DownloadDone at once
}

// If this function is called during a download, the download continues, and calls back this panel at its end.
// The silent download, which fetches content for later missions in the background, leaves out these files.
void DownloadSceneUGUICtrl::DownloadSceneAndBundles() {
    DSystem::instance()->DownloadBundles(Object(), currentDownload->files, [this] { DownloadDone(); });
    if (const auto& silentDownload = *SilentPartialDownloadController::Instance)
        silentDownload->CanceledDownloadBundles(currentDownload->files);
}

void DownloadSceneUGUICtrl::OnFrame() {
    if (!IsDownloading()) return;
    DownloadManager& downloads = *DownloadManager::Instance();
    const int percent = engine::ToInt(100 * downloads.ProgressOfBundles(bundleShow));
    _progressDownloadValue->SetText("{0}... {1}%", DUtil::GetString(SharedText::kLoading), percent);
    _progressDownloadSizeDetail->SetText("( {0} )", downloads.GetDownloadBundleDetail());
    // `watch` calls `askAgain` if the network is there, and `giveUp` if it stays away.
    const auto askAgain = [this] { DownloadSceneAndBundles(); };
    const auto giveUp = [this] {
        *currentDownload = {};
        ShowDownload();
    };
    watch.Update(Object(), askAgain, giveUp);
}

// If the download button is visible, the panel is now about another battle, whose bundles are still missing.
// Then the panel must stay.
void DownloadSceneUGUICtrl::DownloadDone() {
    if (!IsDownloading()) return;
    WatchedDownload::KeepContent(currentDownload->files);  // makes the files usable at once
    currentDownload->isRunning = false;
    const int mission = IsForTower() ? TowerInfoView::CurTower() : DSystem::instance()->curBattleIDSelect;
    AppsflyerEventTracking::TrackEventDownloadEnd(mission, IsForTower() ? "TOWER" : "MISSION",
                                                  DownloadManager::Instance()->GetTotalSize(bundleShow));
    if (_btnDownload->IsActive()) return;
    Hide();
    GameDirector::Events().HandleEvent(
        DownloadSceneActionEvent(DownloadSceneAction::DownloadDone, {"currentView=" + _downloadViewType}));
}

}  // namespace Orvale
