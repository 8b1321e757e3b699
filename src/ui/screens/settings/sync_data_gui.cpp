#include "ui/screens/settings/sync_data_gui.h"

#include "effects/sound_manager.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "game/cloud_save.h"
#include "game/d_system.h"
#include "game/helpers/numbers.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "terms/effect_id.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

DESCRIBE(SyncDataGui, txtLocalPower, txtLocalGolds, txtLocalCashes, txtCloudPower, txtCloudGolds,
         txtCloudCashes, cloudGroupInfo, cloudNoDataInfo, localWaiting, cloudWaiting, btnLocalAction,
         btnCloudAction, btnCancel, OnButtonUploadDataClick, OnButtonDownloadDataClick, OnButtonCancelClick)

static std::string PowerText(double power) { return DUtil::GetStringFormatNum(static_cast<float>(power)); }

void SyncDataGui::ShowMe() {
    // The popup can be drawn anew (Render) while it waits for the server. Its buttons must then stay off.
    if (currentSyncType != SyncType::None) return;
    const DSystem& game = *DSystem::instance();
    // GetTrackingFirePower is the power in the normal game, even while the player is in the Outbreak event.
    txtLocalPower->SetText(PowerText(GunSystem::instance()->GetTrackingFirePower()));
    txtLocalGolds->SetText(DUtil::GetStringFormatNum(game.payMoney()));
    txtLocalCashes->SetText(DUtil::GetStringFormatNum(game.userData->gameMoney));

    const CloudSave& cloud = CloudSave::Current();
    constexpr int kUnknown = -1;  // the value while the game knows of no copy in the cloud
    const auto amountText = [](std::int64_t value) {
        return value == kUnknown ? "???" : DUtil::GetStringFormatNum(value);
    };
    const bool hasCopy = cloud.crtPowerOnCloud != kUnknown || cloud.crtGoldOnCloud != kUnknown ||
                         cloud.crtCashOnCloud != kUnknown;
    cloudGroupInfo->SetActive(hasCopy);
    cloudNoDataInfo->SetActive(!hasCopy);
    txtCloudPower->SetText(PowerText(cloud.crtPowerOnCloud));
    txtCloudGolds->SetText(amountText(cloud.crtGoldOnCloud));
    txtCloudCashes->SetText(amountText(cloud.crtCashOnCloud));
    SetButtonStatus(SyncType::None);
    btnCloudAction->SetActive(hasCopy);
}

// While an upload or download waits for the server, a sign takes the place of its button, and the other
// buttons are off.
void SyncDataGui::SetButtonStatus(SyncType status) {
    currentSyncType = status;
    const bool isIdle = status == SyncType::None;
    btnLocalAction->SetActive(status != SyncType::Upload);
    btnCloudAction->SetActive(status != SyncType::Download && cloudGroupInfo->IsActiveSelf());
    localWaiting->SetActive(status == SyncType::Upload);
    cloudWaiting->SetActive(status == SyncType::Download);
    for (const auto& button : {btnLocalAction, btnCloudAction, btnCancel}) button->SetInteractable(isIdle);
}

void SyncDataGui::Begin(SyncType type) {
    DMessageBox::instance()->Hide();
    SetButtonStatus(type);
    waitingTimeout = engine::Time::RealNow() + *POPUP_WAITING_TIMEOUT;
}

void SyncDataGui::OnButtonUploadDataClick() {
    if (currentSyncType != SyncType::None) return;
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
    CloudSave::AskUserToSaveDataToCloud(
        [this] {
            Begin(SyncType::Upload);
            CloudSave::QuickSaveGameOnCloud([self = engine::Ref(this)](int) {
                if (self) self->HideMe();
            });
        },
        [] { DMessageBox::instance()->Hide(); });
}

void SyncDataGui::OnButtonDownloadDataClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
    engine::log::Info("### OnDownloadDataFromCloudClick");
    if (currentSyncType != SyncType::None) return;
    CloudSave::DetectDataOnCloudAndAskUser(
        [this] {
            Begin(SyncType::Download);
            CloudSave::QuickEnterGameByLoadDataFromCloud(/*isInGame=*/true, [self = engine::Ref(this)] {
                if (self) self->HideMe();
            });
        },
        [] { DMessageBox::instance()->Hide(); });
}

void SyncDataGui::OnButtonCancelClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    HideMe();
}

// The back key doesn't close the popup while it waits.
std::string SyncDataGui::GetBackWarning() const {
    return std::string(currentSyncType == SyncType::None ? "" : GUIManager::CAN_NOT_BACK);
}

void SyncDataGui::OnFrame() {
    if (waitingTimeout && engine::Time::RealNow() > *waitingTimeout) HideMe();
}

// BackHandle closes the popup on top. If this popup has closed already, BackHandle would close another one.
void SyncDataGui::HideMe() {
    waitingTimeout.reset();
    currentSyncType = SyncType::None;
    if (GUIManager::instance()->IsLastestView(Popup_SyncDataView::DescribedType()))
        GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

}  // namespace Orvale
