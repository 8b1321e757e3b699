#include "ui/screens/settings/option_controller.h"

#include "core/build_info.h"
#include "effects/sound_manager.h"
#include "engine/host/application.h"
#include "engine/host/device.h"
#include "engine/services/device_services.h"
#include "game/cloud_save.h"
#include "game/d_system.h"
#include "game/helpers/c_debug.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "meta/profile/change_name_view.h"
#include "net/network_infos.h"
#include "services/account/gpgs_manager.h"
#include "services/ads/ad_video_manager.h"
#include "terms/effect_id.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/resource_string_controller.h"
#include "ui/screens/settings/account_steps.h"
#include "ui/screens/settings/download_all_controller.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

namespace {

constexpr int kNamelessText = 102418;  // "Survivor"
constexpr int kCloudSaveText = 31038, kSavedHereText = 31041;
constexpr int kSignedInText = 5220, kSignInText = 5221, kOtherDownloadText = 5574;

void PlayAccountClick() { SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal); }

// The country in the device's language, such as "DE" for "de_DE". Empty if the language names none.
std::string RegionOfDevice() {
    const std::string language = engine::Application::SystemLanguage();
    const auto end = language.find('_');
    return end == language.npos ? "" : language.substr(end + 1);
}

}  // namespace

void OptionController::SetUsername() {
    const std::string& name = DSystem::instance()->userData->playerName;
    if (ChangeNameView::IsValidName(name))
        txtUsername->SetText(name);
    else
        txtUsername->SetTextId(kNamelessText);
}

// ---- The games service

OptionController::Action OptionController::AccountRefresh() {
    return [self = engine::Ref(this)] {
        if (self) self->UpdateGameServiceUI();
    };
}

void OptionController::UpdateGameServiceUI() {
    const bool isSignedIn = GPGSManager::instance()->isSignedIn();
    txtUserId->SetText("ID: " + DSystem::instance()->GetUserId());
    syncBtns->SetInteractable(isSignedIn);  // only until OnFrame, which asks whether the save is synced
    // Without a game server there is no save in the cloud, and so no reason to sign in.
    const bool hasCloud = NetworkInfos::HasGameServer();
    txtSave->SetTextId(hasCloud ? kCloudSaveText : kSavedHereText);
    btnPlaySevices->SetActive(hasCloud);
    syncBtns->SetActive(hasCloud);
    btnPlaySevices->SetTextId(isSignedIn ? kSignedInText : kSignInText);
    btnPlaySevices->SetColour(isSignedIn ? engine::Palette::Plain : engine::Palette::Mint);
    btnPlaySevices->SetInteractable(!isSignedIn);
}

void OptionController::OnButtonGameServiceClick() {
    PlayAccountClick();
    // Normally nobody signs out here: UpdateGameServiceUI switches the button off after the sign-in.
    if (GPGSManager::instance()->isSignedIn()) return AccountSteps::SignOut(AccountRefresh());
    CDebug::Log("--> game services: click button login");
    // Whatever the player answers, only the buttons are refreshed.
    AccountSteps::StartOptionSignGGBehavior(AccountRefresh(), AccountRefresh(), AccountRefresh(),
                                            AccountRefresh());
}

void OptionController::OnButtonSyncClick() {
    PlayAccountClick();
    if (DownloadAllController::IsDownloading()) return DMessageBox::Tell(kOtherDownloadText);
    OnSyncSaveClick();
}

// Opens the popup that shows this device's save beside the copy in the cloud.
void OptionController::OnSyncSaveClick() { CloudSave::QuickRemindUserSyncData(AccountRefresh()); }

// ---- Ways to other screens and programs

void OptionController::OnOpenGiftCodeClick() {
    PlayAccountClick();
    GUIManager::instance()->ShowView<Popup_GiftCodeView>();
}

void OptionController::OnButtonChangeName() {
    PlayAccountClick();
    GUIManager::instance()->ShowView<Popup_ChangeNameView>();
    *ChangeNameView::OnHide = [self = engine::Ref(this)] {
        if (self) self->SetUsername();
    };
}

void OptionController::OnBtnEditClick() {
    PlayAccountClick();
    GUIManager::instance()->ShowView<Screen_CustomButtonsView>();
}

void OptionController::OnButtonCopyID() {
    PlayAccountClick();
    AccountSteps::CopyId();
}

void OptionController::OnOpenPrivacyOptions() {
    PlayAccountClick();
    btnPrivacy->SetInteractable(false);
    if (!engine::Consent::Current().HasForm()) return;
    engine::Consent::Current().ShowForm([button = btnPrivacy](const std::string&) {
        AdVideoManager::ApplyMetaDataProcessingOptions();
        if (button) button->SetInteractable(true);
    });
}

// Opens an e-mail in the player's mail program. It begins with empty lines for his message, and ends with
// what the support needs to know.
void OptionController::OnOpenCustomerSupport() {
    PlayAccountClick();
    const DSystem& game = *DSystem::instance();
    const engine::Device device = engine::Device::Current();
    SendMail(
        NetworkInfos::Servers().SupportEmail, "[Blazmora 3D]Customer Support",
        engine::Format(
            "\r\n\r\n\r\n\r\n----------------------\r\nUserID: {0}\r\nMailID: {1}\r\nGame Version: {2}\r\n"
            "Device: {3}\r\nOS version: {4}\r\nLang: {5}\r\nGame Lang: {6}\r\nCountry: {7}\r\n",
            game.GetUserId(), game.Get3rdId(), BuildInfo::BuildVersion, device.model, device.system,
            DSystem::getCrtSystemLanguage(), ResourceStringController::Instance()->language(),
            RegionOfDevice()));
}

void OptionController::SendMail(std::string address, std::string subject, std::string body) {
    engine::Sharing::Current().Mail({std::move(address), std::move(subject), std::move(body)});
}

}  // namespace Orvale
