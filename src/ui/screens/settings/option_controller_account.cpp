#include "ui/screens/settings/option_controller.h"

#include "core/build_info.h"
#include "effects/sound_manager.h"
#include "engine/core/timer.h"
#include "engine/data/settings_store.h"
#include "engine/host/device.h"
#include "engine/services/device_services.h"
#include "engine/services/games_service.h"
#include "game/d_system.h"
#include "game/helpers/c_debug.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "loading/download_all_controller.h"
#include "meta/profile/change_name_view.h"
#include "services/account/gpgs_manager.h"
#include "terms/effect_id.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/parts/bubble_message.h"
#include "ui/resource_string_controller.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

namespace {

constexpr int kWarningText = 31050, kNoticeText = 31051, kPleaseWaitText = 31052, kCloudText = 5178;

void PlayAccountClick() { SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal); }

void RunIfSet(const OptionController::Action& action) {
    if (action) action();
}

void Warn(const std::string& question, OptionController::Action yes) {
    DMessageBox::instance()->Ask(DUtil::GetString(kWarningText), question, std::move(yes));
}

}  // namespace

void OptionController::SetUsername() {
    const std::string& name = DSystem::instance()->userData->playerName;
    ChangeNameView::IsValidName(name) ? txtUsername->SetText(name) : txtUsername->SetTextId(102418);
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
    syncBtns->SetInteractable(isSignedIn);
    btnPlaySevices->SetTextId(isSignedIn ? 5220 : 5221);
    btnPlaySevices->SetColour(isSignedIn ? engine::Palette::Plain : engine::Palette::Mint);
    btnPlaySevices->SetInteractable(!isSignedIn);
}

bool OptionController::IsSynced() {
    return DSystem::instance()->userData->isSynchonized && GPGSManager::instance()->isSignedIn();
}

void OptionController::OnButtonGameServiceClick() {
    PlayAccountClick();
    if (!GPGSManager::instance()->isSignedIn()) return OptionSignGGBehavior(AccountRefresh());
    Warn(DUtil::GetString(5657), [refresh = AccountRefresh()] {
        GPGSManager::instance()->SignOut();
        DSystem::instance()->userData->isSynchonized = false;
        refresh();
        DSystem::instance()->SaveGameLocal();
    });
}

void OptionController::OptionSignGGBehavior(Action afterSignIn) {
    StartOptionSignGGBehavior(true, AccountRefresh(), AccountRefresh(), AccountRefresh(),
                              std::move(afterSignIn));
}

void OptionController::StartOptionSignGGBehavior(bool hasSyncButtons, Action syncSuccess, Action syncFail,
                                                 Action success, Action afterSignIn) {
    CDebug::Log("--> game services: click button login");
    GPGSManager::instance()->SignIn([=](bool succeeded) {
        const DSystem& game = *DSystem::instance();
        if (succeeded) {
            RunIfSet(success);
            hasSyncButtons&& game.userData->isSynchonized ? ShowDialogAskSyncData(syncSuccess, syncFail)
                                                          : RunIfSet(afterSignIn);
        } else if (game.curSceneID == SceneID::Map || game.gameCurState == GameState::GAME_STATE_MAP) {
            DMessageBox::instance()->ShowNotice(DUtil::GetString(kCloudText), DUtil::GetString(5222));
        }
    });
}

void OptionController::ShowDialogAskSyncData(Action success, Action fail) {
    DMessageBox::instance()->Ask(DUtil::GetString(kCloudText), DUtil::GetString(5576), std::move(success),
                                 [fail] {
                                     DSystem::instance()->userData->isSynchonized = false;
                                     RunIfSet(fail);
                                 });
}

void OptionController::OnButtonSyncClick() {
    PlayAccountClick();
    if (DownloadAllController::IsDownloading)
        return DMessageBox::instance()->ShowNotice(DUtil::GetString(kCloudText), DUtil::GetString(5574));
    OnSyncSaveClick();
}

void OptionController::OnSyncSaveClick() { DSystem::instance()->QuickRemindUserSyncData(AccountRefresh()); }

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
    engine::Sharing::Current().Copy(DSystem::instance()->GetUserId());
    BubbleMessage::Instance()->Show(DUtil::GetString(102454));
}

void OptionController::OnOpenPrivacyOptions() {
    PlayAccountClick();
    btnPrivacy->SetInteractable(false);
    if (!engine::Consent::Current().HasForm()) return;
    engine::Consent::Current().ShowForm([button = btnPrivacy] {
        if (button) button->SetInteractable(true);
    });
}

void OptionController::OnOpenCustomerSupport() {
    PlayAccountClick();
    const DSystem& game = *DSystem::instance();
    const engine::Device device = engine::Device::Current();
    SendMail(
        SupportEmail, "[Blazmora 3D]Customer Support",
        engine::Format(
            "\r\n\r\n\r\n\r\n----------------------\r\nUserID: {0}\r\nMailID: {1}\r\nGame Version: {2}\r\n"
            "Device: {3}\r\nOS version: {4}\r\nLang: {5}\r\nGame Lang: {6}\r\nCountry: {7}\r\n",
            game.GetUserId(), game.Get3rdId(), BuildInfo::BuildVersion, device.model, device.system,
            DSystem::getCrtSystemLanguage(), ResourceStringController::Instance()->language(),
            game.countryAutoDetect));
}

void OptionController::SendMail(std::string address, std::string subject, std::string body) {
    engine::Sharing::Current().Mail({std::move(address), std::move(subject), std::move(body)});
}

// ---- Deleting the account. Nothing is backed up under it yet, so the device holds all there is.

void OptionController::DeleteAccountClick() {
    const Action deleteAll = [] {
        DMessageBox::instance()->Show(DMessageType::Blank, DUtil::GetString(kNoticeText),
                                      DUtil::GetString(kPleaseWaitText));
        DeleteAccountLocal();
    };
    Warn(DUtil::GetString(5627), [deleteAll] {
        GPGSManager::instance()->isSignedIn() ? deleteAll()
                                              : Warn(DUtil::ParseString(5628, "Google"), deleteAll);
    });
}

void OptionController::DeleteAccountLocal() {
    GPGSManager::instance()->SignOut();
    ProcessToDeleteStoredSettings();
    DSystem::instance()->isDataLoadOK = false;  // no later save brings the record back
    // In real time, for this may be a paused battle.
    const auto tell = [] {
        const std::string lines =
            DUtil::GetString(5630) + "\n" + DUtil::GetString(5632) + "\n\n" + DUtil::GetString(5631);
        DMessageBox::instance()->Show(DMessageType::OKBtnOnly, DUtil::GetString(kNoticeText), lines,
                                      [] { DSystem::instance()->ApplicationQuitWithoutSaveData(0.2f); });
    };
    engine::Timer::AfterReal(2, tell, DSystem::instance().Get());
}

void OptionController::ProcessToDeleteStoredSettings() {
    using engine::SettingsStore;
    std::vector<std::pair<const char*, int>> kept;
    for (const char* key : {"BMDataVersion", "BMChangeDate0", "BMChangeDate1"})
        if (const int value = SettingsStore::GetInt(key, -1); value != -1) kept.emplace_back(key, value);
    SettingsStore::DeleteAll();
    for (const auto& [key, value] : kept) SettingsStore::SetInt(key, value);
    SettingsStore::Flush();
}

}  // namespace Orvale
