/*
 * Collects the settings from the user data, the game and the sign-in into one shared state, from
 * which the settings screen takes its copy. Dispatch carries out the action of an event, then
 * updates that state and has the view drawn. Accept writes the options back to the user data and
 * saves them. The constructor fills the state, so a store must exist before the screen reads it.
 */
#include "unused/ui/screens/settings/setting_sub_store.h"

#include "effects/sound_manager.h"
#include "engine/core/per_run.h"
#include "game/d_system.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "services/account/gpgs_manager.h"
#include "ui/gui_manager.h"
#include "ui/screens/settings/account_steps.h"
#include "ui/view.h"

namespace Orvale {

namespace {
// Shared by all stores, as State is static: each new store overwrites the data that the one before
// it left.
engine::PerRun<SettingSubStore::SettingState> settingState;
}

SettingSubStore::SettingState& SettingSubStore::State() { return *settingState; }

SettingSubStore::SettingSubStore(engine::Ref<View> settingView) : _settingView(std::move(settingView)) {
    const DSystem& game = *DSystem::instance();
    const DataNetworkTransfer::UserData& user = *game.userData;
    const bool isSignedIn = GPGSManager::instance()->isSignedIn();
    // IsSync needs both the user's flag and a current sign-in, so a synchronised user who is
    // signed out counts as not synchronised.
    State().SettingData = {.CurSceneID = game.curSceneID,
                           .IsSync = user.isSynchonized && isSignedIn,
                           .GPGSSigned = isSignedIn,
                           .UserId = game.GetUserId(),
                           .SliderSensitive = game.GetValueSliderSen(),
                           .IsAlienBlood = ServerConfigManager::instance()->IsAlienBlood,
                           .UserDataIsAutoBuyAmmo = user.isAutoBuyAmmo,
                           .UserDataIsRedBlood = user.isRedBlood,
                           .UserDataIsEnableSoundEffect = user.isEnableSoundEffect(),
                           .UserDataIsEnableSoundBG = user.isEnableSoundBG(),
                           .UserDataShowDamageType = eShowDamage{user.showDamageType},
                           .UserDataIsUseNotification = user.isUseNotification,
                           .UserDataIsControlRightHand = user.isControlRightHand};
}

void SettingSubStore::Dispatch(const SettingViewActionEvent& event) {
    switch (event.ActionType) {
        case SettingAction::Accept:
            Accept(event);
            break;
        case SettingAction::DeleteAccount:
            AccountSteps::DeleteAccount();
            break;
        case SettingAction::CopyId:
            AccountSteps::CopyId();
            break;
        case SettingAction::GameService:
            // Goes by the flag in the event's data, which the screen read when it opened, and does
            // not ask the service again.
            event.Data.GPGSSigned ? AccountSteps::SignOut() : AccountSteps::OptionSignGGBehavior({});
            break;
        // Cancel, Notification and CustomerSupport end here: they have no step of their own, but
        // the view is still drawn below.
        default:
            break;
    }
    State().SettingData = _settingData;
    if (_settingView) _settingView->Render(GUIManager::UIState());
}

void SettingSubStore::Accept(const SettingViewActionEvent& event) {
    // Kept as well as written to the user, because Dispatch copies it into the shared state
    // afterwards.
    _settingData = event.Data;
    DataNetworkTransfer::UserData& user = *DSystem::instance()->userData;
    user.SetIsEnableSoundEffect(_settingData.UserDataIsEnableSoundEffect);
    user.SetIsEnableSoundBG(_settingData.UserDataIsEnableSoundBG);
    user.isAutoBuyAmmo = _settingData.UserDataIsAutoBuyAmmo;
    // Stored as a number that the constructor casts back, so reordering eShowDamage would change
    // the meaning of saved choices.
    user.showDamageType = engine::Index(_settingData.UserDataShowDamageType);
    user.isUseNotification = _settingData.UserDataIsUseNotification;
    user.isControlRightHand = _settingData.UserDataIsControlRightHand;
    user.isRedBlood = _settingData.UserDataIsRedBlood;
    // Follows the assignments, so that the save contains the new values.
    DSystem::instance()->SaveGameLocal();
    // The number comes from the query that the screen sends with Accept. Only for 1 is the music
    // setting passed on to the sound manager at once.
    if (Query::GetInt("currentMap", event.QueryStr) == 1) SoundManager::instance()->SetEnableSoundBG();
}

}  // namespace Orvale
