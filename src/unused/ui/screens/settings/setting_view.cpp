/*
 * Shows the settings from a working copy and changes only that copy while the player clicks. Show
 * creates the store, registers it with GUIManager and then takes the copy, and Hide removes the
 * registration. Option clicks edit the copy and draw it again. Send puts the whole copy into an
 * event along with the action, and accepting is what brings the options into the user data.
 */
#include "unused/ui/screens/settings/setting_view.h"

#include "core/build_info.h"
#include "core/event_manager.h"
#include "engine/text/format.h"
#include "game/cloud_save.h"
#include "game/events/user_data_events.h"
#include "game/game_hub.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

DESCRIBE(SettingView, Tabs, TabsEnable, TabsDisable, sound, music, ammo, blood, notification, damage,
         gameService, lbUserId, showDamageCurStt, buildServerInfo, sendSlider, goRightHandSelect,
         goLeftHandSelect, syncBtns, syncBtns2InDisable, goSyn, goGiftcode, goNotification, goCustomerSupport,
         goGameService, goSensitive, OnGeneralTabClick, OnAccountTabClick, OnSoundClick, OnMusicClick,
         OnAmmoClick, OnBloodClick, OnNotificationClick, OnDamageClick, OnRightHandClick, OnLeftHandClick,
         OnAcceptClick, OnCancelClick, OnSyncSaveClick, OnSyncLoadClick, OnGiftCodeClick,
         OnCustomerSupportClick, OnDeleteAccountClick, OnCopyIdClick, OnGameServiceClick)

namespace {

// Both lists are indexed by the value of eShowDamage, so they must follow its order. A further
// value needs an entry in each, and a new divisor in OnDamageClick.
constexpr const char *kDamageSettings[] = {"WHEN CRITICAL", "NEVER", "ALWAYS"},
                     *kShortDamageSettings[] = {"CRITICAL", "NEVER", "ALWAYS"};
constexpr int kSignedInText = 5220, kSignInText = 5221;

void DrawOption(engine::Button& button, bool isOn) {
    button.SetText(isOn ? "ON" : "OFF");
    button.SetColour(isOn ? engine::Palette::Blue : engine::Palette::Plain);
}

}  // namespace

void SettingView::Show() {
    View::Show();
    // The lambda shares ownership of the store, which would otherwise end with this method. It
    // lives until Hide or a later Show replaces the handler.
    const auto store = std::make_shared<SettingSubStore>(engine::Ref<View>(this));
    GUIManager::instance()->_settingStore = [store](const SettingViewActionEvent& event) {
        store->Dispatch(event);
    };
    // Must follow the construction of the store, which fills this state.
    _data = SettingSubStore::State().SettingData;
    sendSlider->SetValueSilently(_data.SliderSensitive);
    // Read back because a slider may limit or round what it is given. Otherwise OnAcceptClick
    // could find a difference that the player never made.
    _data.SliderSensitive = sendSlider->Value();
    _shown = _data;
    ShowTab(0);
    Render(nullptr);
}

void SettingView::Hide() {
    // Also releases the handler's hold on the store.
    GUIManager::instance()->_settingStore = nullptr;
    View::Hide();
}

// Ignores its argument and draws from _data, which is why the calls with null work. When the store
// calls it, the working copy is drawn too.
void SettingView::Render(UIState*) {
    DrawOption(*sound, _data.UserDataIsEnableSoundEffect);
    DrawOption(*music, _data.UserDataIsEnableSoundBG);
    DrawOption(*ammo, _data.UserDataIsAutoBuyAmmo);
    DrawOption(*notification, _data.UserDataIsUseNotification);
    blood->SetText(_data.UserDataIsRedBlood ? "RED" : "GREEN");
    blood->SetColour(_data.UserDataIsRedBlood ? engine::Palette::Coral : engine::Palette::Easy);
    // Has to lie between 0 and 2, as it indexes both arrays without a check.
    const int shown = engine::Index(_data.UserDataShowDamageType);
    showDamageCurStt->SetText("SHOW DAMAGE : {0}", kDamageSettings[shown]);
    damage->SetText(kShortDamageSettings[shown]);
    goRightHandSelect->SetActive(_data.UserDataIsControlRightHand);
    goLeftHandSelect->SetActive(!_data.UserDataIsControlRightHand);

    lbUserId->SetText("ID: {0}", _data.UserId);
    buildServerInfo->SetText("{0}_{1}", BuildInfo::BuildVersion, BuildInfo::BuildNumber);
    gameService->SetTextId(_data.GPGSSigned ? kSignedInText : kSignInText);
    gameService->SetColour(_data.GPGSSigned ? engine::Palette::Ember : engine::Palette::Easy);
    syncBtns->SetActive(!_data.IsSync);
    syncBtns2InDisable->SetActive(_data.IsSync);

    // The account is for the map, the damage numbers for the battle.
    const bool isOnMap = _data.CurSceneID == SceneID::Map;
    for (const auto& group : {goSyn, goGiftcode, goNotification, goCustomerSupport, goGameService})
        group->SetActive(isOnMap);
    // The mission type is asked for only off the map, since the first condition already settles it
    // there.
    goSensitive->SetActive(isOnMap || GameHub::instance()->missiontype() != MissionType::AR);
    damage->SetActive(!isOnMap);
    showDamageCurStt->SetActive(!isOnMap);
    blood->SetActive(!_data.IsAlienBlood);
}

// ---- The copy

void SettingView::Flip(bool SettingViewData::*option) {
    // The pointer to a member lets one method serve every bool of the copy: given
    // UserDataIsRedBlood, it turns true into false for that field alone.
    _data.*option = !(_data.*option);
    Render(nullptr);
}

void SettingView::OnNotificationClick() {
    Flip(&SettingViewData::UserDataIsUseNotification);
    // Unlike the other options, this one raises an event at once, with the flipped value already
    // in the copy.
    Send(SettingAction::Notification);
}

void SettingView::OnDamageClick() {
    // Goes round the three choices: 0, 1, 2, and then (2 + 1) % 3 = 0 again.
    const int next = (engine::Index(_data.UserDataShowDamageType) + 1) % 3;
    _data.UserDataShowDamageType = static_cast<eShowDamage>(next);
    Render(nullptr);
}

void SettingView::SetHand(bool isRight) {
    _data.UserDataIsControlRightHand = isRight;
    Render(nullptr);
}

void SettingView::ShowTab(int tab) {
    curtabindex = tab;
    // Each list is walked by its own length, so they may differ in size. With tab 1, entry 1 of
    // Tabs and TabsEnable is shown, and entry 1 of TabsDisable is hidden.
    const auto show = [](const auto& objects, auto isOn) {
        for (int i = 0; i < std::ssize(objects); ++i) objects[i]->SetActive(isOn(i));
    };
    show(Tabs, [tab](int i) { return i == tab; });
    show(TabsEnable, [tab](int i) { return i == tab; });
    show(TabsDisable, [tab](int i) { return i != tab; });
}

// ---- Actions

void SettingView::Send(SettingAction action, const std::vector<std::string>& parameters) {
    // Takes the copy as it stands, so changes not yet accepted travel with every action.
    GameDirector::Events().HandleEvent(SettingViewActionEvent(Query::Create(action, parameters), _data));
}

void SettingView::OnAcceptClick() {
    // Moving the slider does not change _data by itself, so its value must be fetched before the
    // comparison.
    _data.SliderSensitive = sendSlider->Value();
    // Compares the values, not the clicks: an option flipped twice equals its start, and nothing
    // is sent or saved.
    if (_data != _shown) {
        // The scene's index travels as text such as "currentMap=1", from which the store decides
        // about the music.
        Send(SettingAction::Accept, {engine::Format("currentMap={0}", engine::Index(_data.CurSceneID))});
        GameDirector::Events().HandleEvent(OnUserDataChangeEvent{});
    }
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

void SettingView::OnCancelClick() {
    // The copy needs no undoing, because the next Show replaces it.
    Send(SettingAction::Cancel);
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

void SettingView::OnSyncSaveClick() { CloudSave::QuickRemindUserSyncData({}); }
void SettingView::OnGiftCodeClick() { GUIManager::instance()->ShowView<Popup_GiftCodeView>(); }

}  // namespace Orvale
