#include "ui/parts/download.h"

#include <algorithm>

#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "loading/bundle_util.h"
#include "loading/download_manager.h"
#include "ui/d_message_box.h"

namespace Orvale {

DESCRIBE(Download)

namespace {
constexpr int kOfflineTitle = 5178, kOfflineText = 5233;

bool AreAllCached(const std::vector<std::string>& files) {
    return std::ranges::all_of(
        files, [](const auto& file) { return DownloadManager::Instance()->IsBundleCached(file); });
}
}  // namespace

void Download::SetMyState(MyState state) {
    MyStateVal = state;
    Object().SetActive(state != MyState::Checking && state != MyState::None && state != MyState::Done);
}

void Download::Disable() {
    image = nullptr;
    SetMyState(MyState::Checking);
}

void Download::DownloadBundle(std::vector<std::string> bundleNames, Action onDone) {
    if (IsDownloading()) return;
    for (std::string& name : bundleNames)
        if (!name.ends_with(".qzobj")) name += ".qzobj";
    BundleNames = std::move(bundleNames);
    image = nullptr;
    action = std::move(onDone);
    SetMyState(AreAllCached(BundleNames) ? MyState::None : MyState::NeedDownload);
}

bool Download::OnDownloadClick(bool showsOfflineNotice) {
    if (MyStateVal == MyState::NoConnection && showsOfflineNotice)
        DMessageBox::instance()->ShowNotice(DUtil::GetString(kOfflineTitle), DUtil::GetString(kOfflineText));
    if (MyStateVal == MyState::NeedDownload) {
        SetMyState(MyState::Downloading);
        DSystem::instance()->DownloadBundles(Object(), BundleNames, action);
        return true;
    }
    return Object().IsActiveSelf();
}

void Download::OnFrame() {
    if (image) return;
    const DSystem& system = *DSystem::instance();
    if (IsDownloading() && system.downloading) return;
    SetMyState(AreAllCached(BundleNames)     ? MyState::Done
               : system.isNetworkAvailable() ? MyState::NeedDownload
                                             : MyState::NoConnection);
}

// ---- Pictures

void Download::WaitForSprite(const std::string& sprite, engine::Ref<engine::Image> target, Action onShown) {
    spriteName = sprite;
    image = std::move(target);
    action = std::move(onShown);
    SetMyState(MyState::Downloading);
}

void Download::DownloadGunSkin(const std::string& sprite, engine::Ref<engine::Image> target, Action onShown) {
    WaitForSprite(sprite, std::move(target), std::move(onShown));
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

void Download::DownloadAndGetSprite(const std::string& bundle, const std::string& sprite,
                                    engine::Ref<engine::Image> target, Action onShown) {
    WaitForSprite(sprite, std::move(target), std::move(onShown));
    const engine::Ref<Download> self = this;
    DSystem::instance()->RequestDownloadBundleFromCDNAndGetSprite(
        bundle, sprite,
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
