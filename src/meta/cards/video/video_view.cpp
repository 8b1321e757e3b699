#include "meta/cards/video/video_view.h"

#include "config/config_manager.h"
#include "config/tables/cards/config_card.h"
#include "config/tables/cards/config_card_video.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "effects/sound_manager.h"
#include "engine/data/content_bundle.h"
#include "engine/text/text.h"
#include "game/helpers/game_text.h"
#include "guns/gun_skin_manager.h"
#include "loading/download_manager.h"
#include "meta/cards/card_system_controller.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

using namespace engine;

DESCRIBE(VideoPanel, canvasGroup, rawImage, videoPlayer, download, IsPlaying)
DESCRIBE(CardVideoPanel, cardUI, cardDes)
DESCRIBE(GunSkinVideoPanel, Icon, txtName, Des)
DESCRIBE(VideoView, cardVideoPanel, gunSkinVideoPanel, titleText, OnCloseClick)

void VideoPanel::Begin(const std::string& source) {
    Object().SetActive(true);
    StopAllRoutines();
    videoPlayer->Stop();
    rawImage->SetAlpha(0);
    canvasGroup->SetAlpha(0);
    canvasGroup->FadeTo(1, 0.5f);
    if (!source.empty()) StartRoutine(Play(source));
}

Routine<> VideoPanel::Play(std::string source) {
    const std::string file = source + ".qzobj";
    const auto& downloads = DownloadManager::Instance();
    if (!downloads->IsBundleCached(file)) {
        download->DownloadBundle({file});
        // Begins the download without waiting for a tap. Its sign disappears when the bundle has come.
        download->OnDownloadClick(/*showsOfflineNotice=*/true);
        co_await Until([this] { return !download->Object().IsActiveSelf(); });
    }
    co_await downloads->WaitDownload(file);  // also loads bundles that are on the device already
    if (const auto bundle = downloads->GetBundle(file)) videoPlayer->Prepare(bundle->Load<Template>(source));
    if (!videoPlayer->IsPrepared()) co_return;
    videoPlayer->Play();
    rawImage->SetPicture(videoPlayer->Texture());
    rawImage->Box().SetWidth(rawImage->Box().Height() * videoPlayer->Width() / videoPlayer->Height());
    rawImage->FadeTo(1, 0.25f);
}

void CardVideoPanel::ShowVideo(int cardId) {
    ConfigManager& tables = *ConfigManager::instance();
    const ConfigCardRecord* card = tables.ConfigCard()->GetConfigById(cardId);
    const ConfigCardVideoRecord* video = tables.ConfigCardVideo()->GetConfigById(cardId);
    cardUI->UpdateInfo(card);
    cardDes->SetText(
        card ? tables.ConfigCard()->GetDesc(
                   cardId, std::max(CardSystemController::Instance()->GetCardInfoByID(cardId).Level, 1))
             : "");
    Begin(video ? video->Bundle : "");
}

void GunSkinVideoPanel::ShowVideo(const std::string& skin) {
    const auto pieces = Split(skin, "_");  // the gun and the index of its skin
    const int index = pieces.size() > 1 ? ParseInt(pieces[1]).value_or(0) : 0;
    const WeaponSkinRecord* record =
        pieces.empty() ? nullptr
                       : ConfigManager::instance()->configItemSkin()->GetSkinRecord(pieces[0], index);
    Begin(record ? record->videoBundle : "");
    if (!record) return;
    GUIManager::instance()->LoadSpriteGunOrSkin(*Icon, skin);
    txtName->SetText(ToUpper(DUtil::GetString(record->nameID)));
    Des->SetText(GunSkinManager::GetSkinDetailUGUI(record->picName, record->index));
}

void VideoView::Open(MyType type, std::string data, std::string title) {
    if (Screen_PreviewVideoView::Live()) return;
    GUIManager::instance()->ShowView<Screen_PreviewVideoView>();
    // DView is the view in the popup, a VideoView.
    Screen_PreviewVideoView::Live()->DView().As<VideoView>()->SetUpVideo(type, std::move(data),
                                                                         std::move(title));
}

void VideoView::SetUpVideo(MyType type, std::string nextData, std::string nextTitle) {
    myType = type;
    data = std::move(nextData);
    title = std::move(nextTitle);
}

void VideoView::PreRender() {
    titleText->SetText(title);
    cardVideoPanel->Object().SetActive(false);
    gunSkinVideoPanel->Object().SetActive(false);
    if (myType == MyType::Card) return cardVideoPanel->ShowVideo(ParseInt(data).value_or(0));
    SoundManager::instance()->StopSoundBack();  // stops the music while the video of a skin plays
    gunSkinVideoPanel->ShowVideo(data);
}

void VideoView::OnDisable() {
    if (myType == MyType::GunSkin && SoundManager::IsInstanceValid())
        SoundManager::instance()->SetEnableSoundBG();  // plays the music again
}

void VideoView::OnCloseClick() { Close(); }

void VideoView::Close() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

}  // namespace Orvale
