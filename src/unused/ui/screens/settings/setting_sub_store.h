#pragma once

#include <string>

#include "engine/core/referable.h"
#include "terms/e_show_damage.h"
#include "terms/scene_id.h"
#include "ui/actions/setting_view_action_event.h"

namespace Orvale {

class View;

// What SettingView shows and edits.
struct SettingViewData {
    SceneID CurSceneID = SceneID::Splash;  // in which it opened
    bool IsSync = false, GPGSSigned = false;
    std::string UserId;
    float SliderSensitive = 0;
    bool IsAlienBlood = false;
    bool UserDataIsAutoBuyAmmo = false, UserDataIsRedBlood = false;
    bool UserDataIsEnableSoundEffect = false, UserDataIsEnableSoundBG = false;
    eShowDamage UserDataShowDamageType = eShowDamage::IsCrit;
    bool UserDataIsUseNotification = false, UserDataIsControlRightHand = false;

    bool operator==(const SettingViewData&) const = default;
};

// Carries out the actions of that screen, which GUIManager passes on, and has it drawn anew after each.
class SettingSubStore {
public:
    explicit SettingSubStore(engine::Ref<View> settingView);
    void Dispatch(const SettingViewActionEvent& event);

    struct SettingState {
        SettingViewData SettingData;
    };
    static SettingState& State();

private:
    void Accept(const SettingViewActionEvent& event);

    engine::Ref<View> _settingView;
    SettingViewData _settingData;  // accepted last
};

}  // namespace Orvale
