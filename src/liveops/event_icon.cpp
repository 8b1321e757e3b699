#include "liveops/event_icon.h"

#include "effects/sound_manager.h"
#include "liveops/event_on_map.h"
#include "liveops/event_timer.h"
#include "terms/effect_id.h"
#include "ui/parts/download.h"

namespace Orvale {

DESCRIBE(EventIcon, pic, timer, controller, download, IconDownload, OnClickMe)

void EventIcon::OnEnable() { controller->RefreshIcon(); }

void EventIcon::Show(bool isShown, bool needsDownload) {
    IconDownload->SetActive(needsDownload && !download->IsDownloading());
    Object().SetActive(isShown);
}

// ---- Moving to the map and back

void EventIcon::BackupParrent() {
    if (!originParrent) originParrent = Object().Parent();
}

void EventIcon::PutOn(engine::SceneObject& place) {
    BackupParrent();
    Object().SetParent(&place, engine::SceneObject::Keep::Local);
    Get<engine::Box>()->SetOffset({});
}

void EventIcon::RevertParrent() {
    if (originParrent) Object().SetParent(originParrent.Get(), engine::SceneObject::Keep::Local);
}

// ---- Downloads and taps

void EventIcon::DownloadBundle(const std::vector<std::string>& names) {
    download->DownloadBundle(names);
    download->OnDownloadClick(/*showsOfflineNotice=*/false);  // starts the download, like a tap
    IconDownload->SetActive(false);
}

void EventIcon::OnClickMe() {
    const bool wasForDownload = download->OnDownloadClick(/*showsOfflineNotice=*/true);
    if (wasForDownload) return;
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
    controller->OnEventIconClick();
}

}  // namespace Orvale
