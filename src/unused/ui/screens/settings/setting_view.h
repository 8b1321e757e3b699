/*
 * Declares a settings screen that holds two sets of values: _data, which the handlers change, and
 * _shown, against which accepting compares it. Option handlers go through Flip or SetHand, which
 * draw the screen again, while account handlers go through Send, which raises an event. Show fills
 * both sets, so it has to run before any handler.
 */
#pragma once

#include <vector>

#include "engine/ui/widgets.h"
#include "ui/view.h"
#include "unused/ui/screens/settings/setting_sub_store.h"

namespace Orvale {

// A newer settings screen, with a tab for the account. It edits a copy, which the settings store takes over
// when the player accepts. Nothing opens it.
class SettingView : public View {
    DESCRIBED(View)
public:
    void Show() override;
    void Hide() override;
    void Render(UIState*) override;

    void OnGeneralTabClick() { ShowTab(0); }
    void OnAccountTabClick() { ShowTab(1); }
    void OnSoundClick() { Flip(&SettingViewData::UserDataIsEnableSoundEffect); }
    void OnMusicClick() { Flip(&SettingViewData::UserDataIsEnableSoundBG); }
    void OnAmmoClick() { Flip(&SettingViewData::UserDataIsAutoBuyAmmo); }
    void OnBloodClick() { Flip(&SettingViewData::UserDataIsRedBlood); }
    void OnNotificationClick();
    void OnDamageClick();
    void OnRightHandClick() { SetHand(true); }
    void OnLeftHandClick() { SetHand(false); }
    void OnAcceptClick();
    void OnCancelClick();

    void OnSyncSaveClick();
    // Takes the same path as saving, so a change to OnSyncSaveClick affects both buttons.
    void OnSyncLoadClick() { OnSyncSaveClick(); }
    void OnGiftCodeClick();
    void OnCustomerSupportClick() { Send(SettingAction::CustomerSupport); }
    void OnDeleteAccountClick() { Send(SettingAction::DeleteAccount); }
    void OnCopyIdClick() { Send(SettingAction::CopyId); }
    void OnGameServiceClick() { Send(SettingAction::GameService); }

    // Also holds what the player cannot edit here, such as UserId, since Render draws from it
    // alone.
    SettingViewData _data;
    // 0 is the general tab and 1 the account, matching the order of the lists below.
    int curtabindex = 0;
    // At each index either the TabsEnable or the TabsDisable object is active, depending on
    // whether that tab is chosen.
    std::vector<engine::Ref<engine::SceneObject>> Tabs, TabsEnable, TabsDisable;
    engine::Ref<engine::Button> sound, music, ammo, blood, notification, damage, gameService;
    engine::Ref<engine::Label> lbUserId, showDamageCurStt, buildServerInfo;
    engine::Ref<engine::Slider> sendSlider;
    engine::Ref<engine::SceneObject> goRightHandSelect, goLeftHandSelect, syncBtns, syncBtns2InDisable, goSyn,
        goGiftcode, goNotification, goCustomerSupport, goGameService, goSensitive;

private:
    void Flip(bool SettingViewData::*option);
    void SetHand(bool isRight);
    void ShowTab(int tab);
    // The parameters go into the event's query, while the settings travel beside it as data.
    void Send(SettingAction action, const std::vector<std::string>& parameters = {});

    // Set only in Show, after the slider's value has been read back.
    SettingViewData _shown;  // as it opened
};

}  // namespace Orvale
