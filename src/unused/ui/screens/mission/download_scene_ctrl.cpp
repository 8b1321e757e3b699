/*
 * Offers, starts and follows the download of a scene and its extra bundles. CheckDownloadScene
 * takes a request and shows the running download again, offers a new one, or hides the panel when
 * every file is cached. After a click, OnPhysicsStep draws the progress and checks the network at
 * intervals, and AnswerCheck restarts the download when the connection returns. IsSceneDownloading
 * tells of the download itself, _isDownloading of whether this panel shows one.
 */
#include "unused/ui/screens/mission/download_scene_ctrl.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "loading/download_manager.h"
#include "loading/silent_partial_download_controller.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/parts/watched_download.h"

namespace Orvale {

DESCRIBE(DownloadSceneCtrl, _downloadDescription, _downloadingDescrition, _progressDownloadValue,
         _progressDownloadSizeDetail, _btnDownload, OnDownloadClick)

namespace {
constexpr int kFailuresToTell = 5;
constexpr float kSecondsToCheck = 5;
}  // namespace

// Built on first use and then kept: scene "A" with the extra "B" gives "A.qzobj" and "B.qzobj".
// Whoever changes the names must clear the list, as CheckDownloadScene does.
const DownloadSceneCtrl::Names& DownloadSceneCtrl::DownloadBundles() {
    if (!_downloadBundles.empty()) return _downloadBundles;
    if (!_mainSceneDownload.empty()) _downloadBundles.push_back(_mainSceneDownload + ".qzobj");
    for (const std::string& name : _otherBundles) _downloadBundles.push_back(name + ".qzobj");
    return _downloadBundles;
}

void DownloadSceneCtrl::CheckDownloadScene(const std::string& scene, int, const Names& others) {
    if (scene.empty() && others.empty()) return;
    _isDownloading = false;
    Object().SetActive(true);
    if (!DSystem::instance()->downloading) IsSceneDownloading = false;  // it has failed
    if (IsSceneDownloading && IsSameDownloadContent(scene, others)) return ShowDownloading();

    _mainSceneDownload = scene;
    _otherBundles = others;
    _downloadBundles.clear();
    ShowDownload();
    const auto isCached = [](const std::string& file) {
        return DownloadManager::Instance()->IsBundleCached(file);
    };
    if (!std::ranges::all_of(DownloadBundles(), isCached)) return;
    DownloadSceneAndBundles();
    Hide();
}

void DownloadSceneCtrl::Show(bool isDownloading) {
    _isDownloading = isDownloading;
    _downloadDescription->SetActive(true);
    _downloadingDescrition->SetActive(true);
    _progressDownloadValue->SetActive(isDownloading);
    _progressDownloadSizeDetail->SetActive(isDownloading);
    _btnDownload->SetActive(!isDownloading);
}

void DownloadSceneCtrl::OnDownloadClick() {
    if (!WatchedDownload::MayBegin(IsSceneDownloading)) return;
    if (_strDownloading.empty()) _strDownloading = DUtil::GetString("Loading...", false) + " ";
    // Starts the interval at the click, so the first network check comes five seconds later.
    _timeToRetryCheckingNetwork = engine::Time::UnscaledNow();
    DSystem::instance()->downloadCDNCurrentProcess = 0;
    // Set before the request, since files already on the device may finish at once and
    // DownloadDone has to be the last to write this flag.
    IsSceneDownloading = true;
    ShowDownloading();
    DownloadSceneAndBundles();  // what is on the device is there at once
}

void DownloadSceneCtrl::DownloadSceneAndBundles() {
    DSystem::instance()->DownloadBundles(Object(), DownloadBundles(), [this] { DownloadDone(); });
    if (const auto& ahead = *SilentPartialDownloadController::Instance)
        ahead->CanceledDownloadBundles(DownloadBundles());
}

void DownloadSceneCtrl::DownloadDone() {
    IsSceneDownloading = false;
    // Hides the panel only if it was showing a download; the exchange keeps a second call from
    // hiding it again.
    if (std::exchange(_isDownloading, false)) Hide();
}

void DownloadSceneCtrl::OnPhysicsStep() {
    if (!_isDownloading) return;
    DownloadManager& downloads = *DownloadManager::Instance();
    // Progress comes as a fraction, so 0.5 shows as 50%.
    _percentDownload = 100 * downloads.ProgressOfBundles(DownloadBundles());
    _progressDownloadValue->SetText("{0}{1}%", _strDownloading, engine::ToInt(_percentDownload));
    _progressDownloadSizeDetail->SetText("( {0} )", downloads.GetDownloadBundleDetail());

    const float now = engine::Time::UnscaledNow();
    if (now - _timeToRetryCheckingNetwork < kSecondsToCheck) return;
    _timeToRetryCheckingNetwork = now;
    // Read before the check and captured by value, because the answer is judged against the state
    // from before it.
    const bool wasOnline = DSystem::instance()->isNetworkAvailable();
    DSystem::instance()->QuickCheckNetworkShell(
        Object(), [this, wasOnline](bool isReachable) { AnswerCheck(wasOnline, isReachable); });
}

void DownloadSceneCtrl::AnswerCheck(bool wasOnline, bool isReachable) {
    if (wasOnline) {
        if (!isReachable) engine::log::Info("Retry connection fail");
    } else if (isReachable) {
        // A count of five or more means that the message was shown, so it is closed. After three
        // failures there is none to close, but the count still goes back to 0.
        if (std::exchange(_retryDownloadingCounter, 0) >= kFailuresToTell) DMessageBox::instance()->Hide();
        DownloadSceneAndBundles();
    } else if (++_retryDownloadingCounter >= kFailuresToTell) {
        // Comes with the fifth counted failure; those before it pass without a message.
        DMessageBox::instance()->Show(DMessageType::OKBtnOnly, DMessageBox::NoticeTitle(),
                                      DUtil::GetString(SharedText::kDownloadFailed), [this] {
                                          // The count starts over on OK, so five more failures
                                          // must pass before the message returns.
                                          _retryDownloadingCounter = 0;
                                          DMessageBox::instance()->Hide();
                                      });
    }
}

}  // namespace Orvale
