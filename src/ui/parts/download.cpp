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
constexpr float kSecondsToStall = 0.5f;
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
    if (std::exchange(MyStateVal, state) == state || state == MyState::Checking) return;
    const bool isOffline = state == MyState::NoConnection || state == MyState::Disconnect;
    Object().SetActive(state != MyState::None && state != MyState::Done);
    TextDownload->SetActive(state == MyState::NeedDownload);
    downloadProgress->Object().SetActive(state == MyState::Downloading);
    NoConnection->SetActive(isOffline);
    if (isOffline) cacheMyProgressVal = std::numeric_limits<float>::max();  // the next progress is news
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
    if (showsOfflineNotice && (MyStateVal == MyState::NoConnection || MyStateVal == Disconnect))
        DMessageBox::Tell(SharedText::kNothingComesThrough);
    return true;
}

void Download::StartDownload() {
    SetMyState(MyState::Downloading);
    DSystem::instance()->DownloadBundles(Object(), BundleNames, [this] { DownloadDone(); });
    if (IsDownloading()) UpdateProgress(0);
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

// What stands still is asked for again. The game passes over what is still on its way.
void Download::UpdateProgress(float seconds) {
    DownloadManager& downloads = *DownloadManager::Instance();
    const float progress = downloads.ProgressOfBundles(BundleNames);
    downloadProgress->Show(progress, downloads.GetDownloadBundleDetail());
    if (std::exchange(cacheMyProgressVal, progress) != progress) counter = kSecondsToStall;
    counter -= seconds;
    if (progress >= 1) return SetMyState(MyState::Done);
    if (counter > 0) return;
    SetMyState(MyState::Disconnect);
    OnFrame();
}

void Download::AskAgain() {
    if (MyTypeVal == MyType::Bundle) return StartDownload();
    const std::string sprite = spriteName;
    const engine::Ref<engine::Image> target = image;
    const Action then = action;
    MyTypeVal == MyType::GunSkin ? DownloadGunSkin(sprite, target, then)
                                 : DownloadAndGetSprite(std::string(bundle), sprite, target, then);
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
    WaitForSprite(MyType::GunSkin, sprite, sprite, std::move(target), std::move(onShown));
    if (MyStateVal == MyState::Disconnect) return;
    const engine::Ref<Download> self = this;
    DSystem::instance()->RequestDownloadSkinFromCDN(
        sprite,
        [self](const std::string& name) {
            if (self) self->ShowSprite(name);
        },
        [self, sprite](int reason) {
            if (self && reason != 0) self->ShowSprite(sprite);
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
        [self, sprite](int) {
            if (self) self->ShowSprite(sprite);
        });
}

// The image stays off when its picture has not come.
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
