#include "ui/parts/watched_download.h"

#include "engine/core/time.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/loaded_scenes.h"
#include "loading/content/bundle_names.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/popup_controller.h"

namespace Orvale {

namespace {

constexpr int kBusyText = 5574;  // "Another download is still running."
constexpr float kSecondsBetweenChecks = 5;
constexpr int kMostFailures = 5;  // in a row

// Shows a message box when no other popup is open.
void TellInTurn(int text) {
    const auto open = [text](const ViewParams&) { DMessageBox::Tell(text); };
    // UPLOADFAIL is the name of another message. Here it only lets Push accept the popup.
    PopupController::Instance()->Push(
        open, PopupController::POPUP_NAME::UPLOADFAIL, PopupController::POPUP_TYPE::MESSAGEBOX,
        PopupController::DISPLAY_TYPE::ANYWHERE, /*parameters=*/{}, /*delay=*/0, /*checkDuplicate=*/true);
}

bool IsTutorialShowing() { return QZ2TutorialController::IsRunning() || QuickTutorial::IsPlaying(); }

}  // namespace

bool WatchedDownload::MayBegin(bool isBusy) {
    const bool isOnline = DSystem::instance()->isNetworkAvailable();
    if (!isOnline || isBusy) TellInTurn(isOnline ? kBusyText : SharedText::kDownloadFailed);
    return isOnline && !isBusy;
}

void WatchedDownload::Begin() {
    checkedAt = engine::Time::Now();
    failures = 0;
    DSystem::instance()->downloadCDNCurrentProcess = 0;  // the bytes that the progress display shows
}

void WatchedDownload::Update(engine::SceneObject& panel, const Action& askAgain, const Action& giveUp) {
    if (engine::Time::Now() - checkedAt < kSecondsBetweenChecks) return;
    checkedAt = engine::Time::Now();
    DSystem::instance()->QuickCheckNetworkShell(
        &panel, [this, askAgain, giveUp](bool isReachable) { Answer(isReachable, askAgain, giveUp); });
}

void WatchedDownload::Answer(bool isReachable, const Action& askAgain, const Action& giveUp) {
    if (isReachable) {
        // Closes any open message box, whoever has opened it, because it may say that the network is away.
        if (failures > 0) DMessageBox::instance()->Hide();
        failures = 0;
        return askAgain();
    }
    ++failures;
    if (failures != kMostFailures) return;
    DSystem::instance()->downloading = false;  // lets another download begin
    giveUp();
    if (!IsTutorialShowing()) DMessageBox::Tell(SharedText::kDownloadFailed);
}

void WatchedDownload::KeepContent(const Names& files) {
    for (const std::string& file : files) {
        const std::string name = engine::Replace(file, ".qzobj", "");
        if (DSystem::IsScene(name)) (*LoadedScenes::cdnSceneInRam)[name] = true;
        KeepSkin(name);  // ignores files that are no skins
    }
}

}  // namespace Orvale
