#include "ui/screens/settings/download_all_controller.h"

#include <optional>

#include "engine/core/per_run.h"
#include "engine/core/timer.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "loading/content/bundle_names.h"
#include "loading/download_manager.h"
#include "net/network_infos.h"
#include "ui/framework/view_manager.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

DESCRIBE(DownloadAllController, content, loading, buttons, captions, sizes, spinners, OnDownloadLiteClick,
         OnDownloadAllClick)

namespace {

constexpr int kNothingLeftText = 102756;
constexpr float kSecondsToCount = 0.5f, kSecondsToBegin = 1;
constexpr struct {
    std::string_view list;
    int caption, size;
} kChoices[] = {{"ListBundleToDownload100Missions", 102687, 102689},
                {"ListBundleToDownloadAll", 102686, 102688}};

// Shared by all panels, and there when they have gone.
struct ContentAhead {
    std::optional<std::vector<std::string>> left[std::size(kChoices)];  // none until it has been counted
    std::vector<std::string> files;                                     // of the running download
    int running = -1;                                                   // which choice that is
};
engine::PerRun<ContentAhead> ahead;

std::vector<std::string> WhatIsLeft(int choice) {
    std::vector<std::string> files = ListedBundles(kChoices[choice].list);
    std::erase_if(files, [](const auto& file) { return DownloadManager::Instance()->IsBundleCached(file); });
    return files;
}

// The settings stay while their download runs, also when they are closed.
void KeepSettings(bool kept) {
    const auto view =
        PimLibs::UI::ViewManager::GetInstance()->GetView<Screen_SettingOutGameView>(ViewLayerType::Main);
    if (view) view->CacheTime = kept ? PimLibs::UI::View::kKeptForEver : 0;
}

}  // namespace

bool DownloadAllController::IsOffered() { return NetworkInfos::HasCdnServer(); }
bool DownloadAllController::IsDownloading() { return ahead->running >= 0; }
void DownloadAllController::ClearCache() {
    if (IsDownloading()) return;
    for (auto& files : ahead->left) files.reset();
}

// ---- What there is to fetch

void DownloadAllController::OnEnable() {
    const bool isCounted = ahead->left[Lite] && ahead->left[All];
    content->SetActive(isCounted || IsDownloading());
    loading->SetActive(!content->IsActiveSelf());
    content->IsActiveSelf() ? Refresh() : static_cast<void>(StartRoutine(GetBundleInfo()));
}

engine::Routine<> DownloadAllController::GetBundleInfo() {
    co_await engine::Seconds(kSecondsToCount);
    for (const Choice choice : {Lite, All}) ahead->left[choice] = WhatIsLeft(choice);
    co_await engine::NextFrame();
    Refresh();
}

void DownloadAllController::Refresh() {
    loading->SetActive(false);
    content->SetActive(true);
    for (const Choice choice : {Lite, All}) {
        const auto& files = ahead->left[choice];
        const bool isOpen = files && !files->empty() && !IsDownloading();
        std::string caption = DUtil::GetString(kChoices[choice].caption);
        if (isOpen) caption += " (" + DownloadManager::Instance()->GetTotalSize(*files) + ")";
        spinners.at(choice)->SetActive(false);
        ShowChoice(choice, caption, isOpen ? kChoices[choice].size : kNothingLeftText, isOpen);
    }
}

void DownloadAllController::ShowChoice(Choice choice, const std::string& caption, int sizeText, bool isOpen) {
    captions.at(choice)->SetText(caption);
    sizes.at(choice)->SetTextId(sizeText);
    buttons.at(choice)->SetInteractable(isOpen);
}

// ---- Fetching

void DownloadAllController::OnClick(Choice choice) {
    if (!WatchedDownload::MayBegin(IsDownloading())) return;
    spinners.at(choice)->SetActive(true);
    for (const auto& button : buttons) button->SetInteractable(false);
    KeepSettings(true);
    engine::Timer::AfterReal(
        kSecondsToBegin, [this, choice] { Begin(choice); }, this);
}

void DownloadAllController::Begin(Choice choice) {
    ahead->files = WhatIsLeft(choice);
    ahead->running = choice;
    watch.Begin();
    DownloadSceneAndBundles();
}

void DownloadAllController::DownloadSceneAndBundles() {
    DSystem::instance()->DownloadBundles(Object(), ahead->files, [this] { DownloadDone(); });
}

void DownloadAllController::OnFrame() {
    if (!IsDownloading()) return;
    DownloadManager& downloads = *DownloadManager::Instance();
    downloads.ProgressOfBundles(ahead->files);  // writes the detail, too
    for (const Choice choice : {Lite, All}) {
        const bool isRunning = choice == ahead->running;
        const bool isLeft = ahead->left[choice] && !ahead->left[choice]->empty();
        ShowChoice(choice, DUtil::GetString(kChoices[choice].caption),
                   isLeft ? kChoices[choice].size : kNothingLeftText, false);
        if (isRunning) sizes.at(choice)->SetText(downloads.GetDownloadBundleDetail());
        spinners.at(choice)->SetActive(isRunning);
    }
    watch.Update(
        Object(), [this] { DownloadSceneAndBundles(); }, [] { ahead->running = -1; });
}

void DownloadAllController::DownloadDone() {
    if (!IsDownloading()) return;
    WatchedDownload::KeepContent(ahead->files);
    ahead->running = -1;
    KeepSettings(false);
    ClearCache();
    OnEnable();
}

}  // namespace Orvale
