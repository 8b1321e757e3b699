#pragma once

#include "engine/ui/widgets.h"
#include "terms/language.h"
#include "ui/screens/settings/account_steps.h"
#include "ui/view.h"

namespace Orvale {

class GraphicsController;
class OptionController;

// One language that the player can choose.
class LanguagesOptionItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    Language language = Language::English;
    engine::Ref<engine::SceneObject> go_BorderSelected;

private:
    void OnClickSelectLanguage();
};

// The settings, over the map or a paused battle. They are edited on a copy, which Accept writes back and
// Close drops. But the sensitivity counts as soon as its slider is let go, and the notifications and what
// concerns the account (option_controller_account.cpp) at once.
class OptionController : public View {
    DESCRIBED(View)
public:
    using Action = std::function<void()>;

    void ShowMe();
    void HideMe();
    void OnSelectLanguage(Language language);
    bool isOptionChanged() const;

    void SetUsername();
    void UpdateGameServiceUI();
    void UpdateShowDamage();
    static void SendMail(std::string address, std::string subject, std::string body);

private:
    struct Settings {
        static Settings Stored();
        void Store() const;
        bool operator==(const Settings&) const = default;

        bool music = true, soundEffects = true, xRay = true, rightHand = true;
        bool notifications = true, autoBuy = true, redBlood = true, fastAnim = false;
        int showDamageType = 2;
        float sensitivity = 0;  // as on the slider
    };

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void ReadSettings();
    void ShowSettings();
    void Flip(bool& setting);
    void ChooseHand(bool isRight, int refusal);
    engine::Routine<> ChangeLanguage();

    void OnButtonOpenTab(int index);
    void OnButtonMusicClick() { Flip(edited.music); }
    void OnButtonSoundClick() { Flip(edited.soundEffects); }
    void OnButtonXRayClick() { Flip(edited.xRay); }
    void OnButtonShowDamageClick();
    void OnButtonControl1Click() { ChooseHand(true, 10311); }
    void OnButtonControl2Click() { ChooseHand(false, 10310); }
    void OnSensitivityChange(float value) { edited.sensitivity = value; }
    void SenRelease();
    void NotificationOnOffClick();
    void OnButtonAcceptClick();
    void OnButtonCloseClick();

    void OnButtonGameServiceClick();
    void OnButtonSyncClick();
    void OnSyncSaveClick();
    void OnSyncLoadClick() { OnSyncSaveClick(); }
    void OnOpenGiftCodeClick();
    void OnOpenPrivacyOptions();
    void OnButtonChangeName();
    void OnButtonCopyID();
    void OnBtnEditClick();
    void DeleteAccountClick() { AccountSteps::DeleteAccount(); }
    void OnOpenCustomerSupport();
    Action AccountRefresh();  // does nothing once the screen is gone

    std::vector<engine::Ref<engine::Image>> TabHeaders;
    std::vector<engine::Ref<engine::SceneObject>> Tabs;
    engine::Ref<engine::Button> musicLb, soundLb, xRayLb, btnRightHand, btnLeftHand;
    engine::Ref<engine::Button> syncBtns, btnPlaySevices, btnSave, btnPrivacy;
    engine::Ref<engine::TextWidget> txtUserId, txtUsername, txtSave, showDamageCurStt, showDamageNextStt,
        txtVer, txtBuiNum;
    engine::Ref<engine::Slider> senSlider;
    engine::Ref<engine::SceneObject> goXRay, goSensitive, goGiftcode, goPrivacy, goSocial, goSupport,
        goDownloads, imgBG;
    std::vector<engine::Ref<LanguagesOptionItem>> languagesOptionItems;
    engine::Ref<GraphicsController> graphics;

    Settings opened, edited;
    Language current_Language = Language::English;
    int curTabIndex = 0;
    bool isHiding = false, isHUBShowing = false, fistTimeSetValue = true;
};

}  // namespace Orvale
