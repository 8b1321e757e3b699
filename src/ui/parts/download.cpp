#include "ui/parts/download.h"

#include <algorithm>
#include <limits>

#include "engine/core/time.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "loading/bundle_util.h"
#include "loading/download_manager.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/parts/download_progress.h"
#include "ui/parts/watched_download.h"

namespace Orvale {

DESCRIBE(DownloadProgress, Slider, Text)
DESCRIBE(Download, TextDownload, NoConnection, downloadProgress)

namespace {
constexpr float kSecondsToStall = 0.5f;  // without any progress, a download counts as stalled after this time
}  // namespace

void DownloadProgress::Show(float value, const std::string& text) {
    Slider->SetAmount(value);
    Text->SetText(text);
}

bool Download::AreAllCached() const {
    return std::ranges::all_of(
        BundleNames, [](const auto& file) { return DownloadManager::Instance()->IsBundleCached(file); });
}

void Download::SetMyState(MyState state) {
    const bool isNew = state != MyStateVal;
    MyStateVal = state;
    if (!isNew || state == MyState::Checking) return;
    const bool isOffline = state == MyState::NoConnection || state == MyState::Disconnect;
    Object().SetActive(state != MyState::None && state != MyState::Done);
    TextDownload->SetActive(state == MyState::NeedDownload);
    downloadProgress->Object().SetActive(state == MyState::Downloading);
    NoConnection->SetActive(isOffline);
    // The real progress never has this value. So after the break, UpdateProgress sees new progress, and
    // doesn't take the download for stalled at once.
    if (isOffline) cacheMyProgressVal = std::numeric_limits<float>::max();
    if (state == MyState::Done) WatchedDownload::KeepContent(BundleNames);
}

void Download::Disable() {
    image = nullptr;
    MyStateVal = MyState::Checking;
    Object().SetActive(false);
}

// ---- Bundles

void Download::DownloadBundle(std::vector<std::string> bundleNames, Action onDone) {
    if (IsDownloading()) return;
    for (std::string& name : bundleNames)
        if (name.find(".qzobj") == name.npos) name += ".qzobj";
    BundleNames = std::move(bundleNames);
    onDownloadDone = std::move(onDone);
    image = nullptr;
    action = {};
    MyTypeVal = MyType::Bundle;
    MyStateVal = MyState::Checking;
    SetMyState(AreAllCached()                              ? MyState::None
               : DSystem::instance()->isNetworkAvailable() ? MyState::NeedDownload
                                                           : MyState::NoConnection);
}

bool Download::OnDownloadClick(bool showsOfflineNotice) {
    using enum MyState;
    if (MyStateVal == Checking || MyStateVal == None || MyStateVal == Done) return false;
    if (MyStateVal == NeedDownload) StartDownload();
    const bool isOffline = MyStateVal == MyState::NoConnection || MyStateVal == Disconnect;
    if (showsOfflineNotice && isOffline) DMessageBox::Tell(SharedText::kNothingComesThrough);
    return true;
}

void Download::StartDownload() {
    SetMyState(MyState::Downloading);
    DSystem::instance()->DownloadBundles(Object(), BundleNames, [this] { DownloadDone(); });
    // If all files are there already, DownloadDone has run by now.
    if (IsDownloading()) UpdateProgress(/*seconds=*/0);
}

void Download::DownloadDone() {
    SetMyState(MyState::Done);
    if (onDownloadDone) onDownloadDone();
}

void Download::OnFrame() {
    const bool isOnline = DSystem::instance()->isNetworkAvailable();
    switch (MyStateVal) {
        case MyState::NeedDownload:
            return SetMyState(AreAllCached() ? MyState::None : isOnline ? MyStateVal : MyState::NoConnection);
        case MyState::Downloading:
            return isOnline ? UpdateProgress(engine::Time::Delta()) : SetMyState(MyState::Disconnect);
        case MyState::NoConnection:
            return SetMyState(isOnline ? MyState::NeedDownload : MyStateVal);
        case MyState::Disconnect:
            if (isOnline) AskAgain();
            return;
        default:
            return;
    }
}

// If there is no progress for half a second, the download has stalled, and the files are requested again. The
// game ignores this request for files that are still being downloaded.
void Download::UpdateProgress(float seconds) {
    DownloadManager& downloads = *DownloadManager::Instance();
    const float progress = downloads.ProgressOfBundles(BundleNames);
    downloadProgress->Show(progress, downloads.GetDownloadBundleDetail());
    if (progress != cacheMyProgressVal) counter = kSecondsToStall;
    cacheMyProgressVal = progress;
    counter -= seconds;
    if (progress >= 1) return SetMyState(MyState::Done);
    if (counter > 0) return;
    SetMyState(MyState::Disconnect);
    if (DSystem::instance()->isNetworkAvailable()) AskAgain();
}

void Download::AskAgain() {
    if (MyTypeVal == MyType::Bundle) return StartDownload();
    // Copies, because the functions below overwrite the fields.
    const std::string file = bundle, sprite = spriteName;
    const engine::Ref<engine::Image> target = image;
    const Action onShown = action;
    if (MyTypeVal == MyType::GunSkin)
        DownloadGunSkin(sprite, target, onShown);
    else
        DownloadAndGetSprite(file, sprite, target, onShown);
}

// ---- Pictures

void Download::WaitForSprite(MyType type, const std::string& file, const std::string& sprite,
                             engine::Ref<engine::Image> target, Action onShown) {
    MyTypeVal = type;
    bundle = file;
    BundleNames = {file + ".qzobj"};
    spriteName = sprite;
    image = std::move(target);
    action = std::move(onShown);
    MyStateVal = MyState::Checking;
    SetMyState(AreAllCached()                              ? MyState::None
               : DSystem::instance()->isNetworkAvailable() ? MyState::Downloading
                                                           : MyState::Disconnect);
}

void Download::DownloadGunSkin(const std::string& sprite, engine::Ref<engine::Image> target, Action onShown) {
    // The reason for a "failure" when an earlier request already downloads the picture. The success follows.
    constexpr int kIsOnItsWay = 0;
    WaitForSprite(MyType::GunSkin, sprite, sprite, std::move(target), std::move(onShown));
    if (MyStateVal == MyState::Disconnect) return;
    const engine::Ref<Download> self = this;
    DSystem::instance()->RequestDownloadSkinFromCDN(
        sprite,
        [self](const std::string& name) {
            if (self) self->ShowSprite(name);
        },
        [self, sprite](int reason) {
            if (self && reason != kIsOnItsWay) self->ShowSprite(sprite);
        });
}

void Download::DownloadAndGetSprite(const std::string& file, const std::string& sprite,
                                    engine::Ref<engine::Image> target, Action onShown) {
    WaitForSprite(MyType::MissionInfo, file, sprite, std::move(target), std::move(onShown));
    if (MyStateVal == MyState::Disconnect) return;
    const engine::Ref<Download> self = this;
    DSystem::instance()->RequestDownloadBundleFromCDNAndGetSprite(
        file, sprite,
        [self](const std::string& name) {
            if (self) self->ShowSprite(name);
        },
        [self, sprite](int /*reason*/) {
            if (self) self->ShowSprite(sprite);
        });
}

// Also called when the request has "failed", because a request for a picture that is loaded already counts as
// a failure. If there is no picture, the image is switched off. An answer to an older request is ignored.
void Download::ShowSprite(const std::string& sprite) {
    if (sprite != spriteName || !image) return;
    const auto* picture = BundleUtil::allSpriteFromCDN().Find(sprite);
    SetMyState(picture ? MyState::Done : MyState::None);
    image->SetEnabled(picture != nullptr);
    if (!picture) return;
    image->SetPicture(*picture);
    if (action) action();
}

}  // namespace Orvale
