#include "ui/screens/mission/download_scene_ugui_ctrl.h"

#include "core/event_manager.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "loading/download_manager.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "ui/actions/mission_actions.h"
#include "ui/d_message_box.h"
#include "ui/game_director.h"

namespace Orvale {

DESCRIBE(DownloadSceneUGUICtrl, _btnDownload, Capacity, _progressDownloadValue, OnDownloadClick)

namespace {
constexpr int kDownloadTitle = 5178, kNoNetworkText = 5230, kBusyText = 5574, kDownloadingWord = 101655;

void TellOfDownload(int text) {
    DMessageBox::instance()->ShowNotice(DUtil::GetString(kDownloadTitle), DUtil::GetString(text));
}
}  // namespace

bool DownloadSceneUGUICtrl::IsDownloading() { return DSystem::instance()->downloading; }

void DownloadSceneUGUICtrl::CheckDownloadScene(const Names& scenes, const engine::TypeInfo& screen,
                                               const Names& others, const Names& guns) {
    bundleShow.clear();
    for (const Names* names : {&scenes, &others, &guns})
        for (const std::string& name : *names) bundleShow.push_back(name + ".qzobj");
    if (bundleShow.empty()) return;
    _downloadViewType = screen.name;
    Object().SetActive(true);
    Capacity->SetText(DownloadManager::Instance()->GetTotalSize(bundleShow));
    ShowDownloading(false);
}

void DownloadSceneUGUICtrl::ShowDownloading(bool isRunning) {
    _btnDownload->SetActive(!isRunning);
    _progressDownloadValue->SetActive(isRunning);
}

void DownloadSceneUGUICtrl::OnDownloadClick() {
    DSystem& system = *DSystem::instance();
    if (!system.isNetworkAvailable()) return TellOfDownload(kNoNetworkText);
    if (IsDownloading()) return TellOfDownload(kBusyText);
    AppsflyerEventTracking::TrackEventDownloadStart(system.curBattleIDSelect, "MISSION");
    system.downloadCDNCurrentProcess = 0;
    ShowDownloading(true);
    system.DownloadBundles(Object(), bundleShow, [this] { DownloadDone(); });
}

// A download that ends without DownloadDone has failed.
void DownloadSceneUGUICtrl::OnFrame() {
    if (_btnDownload->Object().IsActiveSelf()) return;
    if (!IsDownloading()) {
        ShowDownloading(false);
        return TellOfDownload(kNoNetworkText);
    }
    const int percent = engine::ToInt(100 * DownloadManager::Instance()->ProgressOfBundles(bundleShow));
    _progressDownloadValue->SetText("{0}... {1}%", DUtil::GetString(kDownloadingWord), percent);
}

// One that shows its button again is about another mission.
void DownloadSceneUGUICtrl::DownloadDone() {
    AppsflyerEventTracking::TrackEventDownloadEnd(DSystem::instance()->curBattleIDSelect, "MISSION",
                                                  Capacity->Text());
    if (_btnDownload->Object().IsActiveSelf()) return;
    Hide();
    GameDirector::Events().HandleEvent(
        DownloadSceneActionEvent(DownloadSceneAction::DownloadDone, {"currentView=" + _downloadViewType}));
}

}  // namespace Orvale
