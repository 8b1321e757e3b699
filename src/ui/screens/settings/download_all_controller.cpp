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
constexpr int kNoDownload = -1;
constexpr float kSecondsToCount = 0.5f, kSecondsToBegin = 1;  // the spinner shows at least so long
constexpr struct {
    std::string_view list;  // the table that lists the files
    int caption, size;      // ids of the texts for the name of the choice and the line below it
} kChoices[] = {{"ListBundleToDownload100Missions", 102687, 102689},
                {"ListBundleToDownloadAll", 102686, 102688}};

// The state of the download. It has to outlive the panel, which disappears with the settings.
struct ContentAhead {
    // One list for each Choice. A list has no value until its missing files have been looked for.
    std::optional<std::vector<std::string>> missing[std::size(kChoices)];
    std::vector<std::string> files;  // what the running download fetches
    int running = kNoDownload;       // the Choice that is being downloaded, or kNoDownload
};
engine::PerRun<ContentAhead> ahead;

std::vector<std::string> MissingFiles(int choice) {
    std::vector<std::string> files = ListedBundles(kChoices[choice].list);
    std::erase_if(files, [](const auto& file) { return DownloadManager::Instance()->IsBundleCached(file); });
    return files;
}

// A closed screen is normally destroyed. While a download runs, the settings screen is kept, because this
// panel watches the download.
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
    for (auto& files : ahead->missing) files.reset();
}

// ---- What there is to fetch

void DownloadAllController::OnEnable() {
    const bool isCounted = ahead->missing[Lite] && ahead->missing[All];
    const bool canShow = isCounted || IsDownloading();
    content->SetActive(canShow);
    loading->SetActive(!canShow);
    if (canShow)
        Refresh();
    else
        StartRoutine(GetBundleInfo());
}

engine::Routine<> DownloadAllController::GetBundleInfo() {
    co_await engine::Seconds(kSecondsToCount);
    for (const Choice choice : {Lite, All}) ahead->missing[choice] = MissingFiles(choice);
    co_await engine::NextFrame();
    Refresh();
}

void DownloadAllController::Refresh() {
    loading->SetActive(false);
    content->SetActive(true);
    for (const Choice choice : {Lite, All}) {
        const auto& files = ahead->missing[choice];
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
    ahead->files = MissingFiles(choice);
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
    downloads.ProgressOfBundles(ahead->files);  // updates GetDownloadBundleDetail, which shows below
    for (const Choice choice : {Lite, All}) {
        const bool isRunning = choice == ahead->running;
        const bool isIncomplete = ahead->missing[choice] && !ahead->missing[choice]->empty();
        ShowChoice(choice, DUtil::GetString(kChoices[choice].caption),
                   isIncomplete ? kChoices[choice].size : kNothingLeftText, /*isOpen=*/false);
        if (isRunning) sizes.at(choice)->SetText(downloads.GetDownloadBundleDetail());
        spinners.at(choice)->SetActive(isRunning);
    }
    watch.Update(
        Object(), /*askAgain=*/[this] { DownloadSceneAndBundles(); },
        /*giveUp=*/[] { ahead->running = kNoDownload; });
}

void DownloadAllController::DownloadDone() {
    if (!IsDownloading()) return;
    WatchedDownload::KeepContent(ahead->files);
    ahead->running = kNoDownload;
    KeepSettings(false);
    ClearCache();
    OnEnable();
}

}  // namespace Orvale
