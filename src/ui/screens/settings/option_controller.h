#pragma once

#include "engine/ui/widgets.h"
#include "terms/language.h"
#include "ui/screens/settings/account_steps.h"
#include "ui/view.h"

namespace Orvale {

class GraphicsController;
class OptionController;

// One of the languages on the settings screen.
class LanguagesOptionItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    Language language = Language::English;
    engine::Ref<engine::SceneObject> go_BorderSelected;

private:
    void OnClickSelectLanguage();
};

// The settings screen. It opens over the map or over a paused battle. The player changes a copy of the
// settings (`edited`). Accept stores the copy, and Close drops it. Some changes count at once:
// - the sensitivity, when the player lets go of the slider (but not the first time, see SenRelease),
// - the notifications,
// - everything about the account (option_controller_account.cpp).
class OptionController : public View {
    DESCRIBED(View)
public:
    using Action = std::function<void()>;

    void ShowMe();  // also called when the player returns from another screen that he opened here
    void HideMe();  // closes the screen
    void OnSelectLanguage(Language language);  // only marks the language; Accept changes it
    bool isOptionChanged() const;              // whether there is anything to accept

    void SetUsername();          // shows the player's name
    void UpdateGameServiceUI();  // shows the player's id, and the buttons for sign-in and cloud
    void UpdateShowDamage();     // shows the setting for damage numbers
    // Opens an e-mail in the player's mail program. The player sends it himself.
    static void SendMail(std::string address, std::string subject, std::string body);

private:
    struct Settings {
        static Settings Stored();  // reads the player's record
        void Store() const;
        bool operator==(const Settings&) const = default;

        bool music = true, soundEffects = true, xRay = true, rightHand = true;
        // This screen can't change `autoBuy` (of ammunition), `redBlood` and `fastAnim` (a faster map).
        bool notifications = true, autoBuy = true, redBlood = true, fastAnim = false;
        int showDamageType = 2;  // an eShowDamage: which hits show their damage (2: all)
        float sensitivity = 0;   // the slider's value, from 0 to 1
    };

    static constexpr int kNoLeftHandYetText = 10310, kNoRightHandYetText = 10311;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void ReadSettings();       // makes the copy
    void ShowSettings();       // shows the copy
    void Flip(bool& setting);  // switches a setting of the copy on or off
    // During the tutorial, the hand can't be changed: the text `refusal` shows instead.
    void ChooseHand(bool isRight, int refusal);
    engine::Routine<> ChangeLanguage();  // to `current_Language`, and then closes the screen

    void OnButtonOpenTab(int index);
    void OnButtonMusicClick() { Flip(edited.music); }
    void OnButtonSoundClick() { Flip(edited.soundEffects); }
    void OnButtonXRayClick() { Flip(edited.xRay); }
    void OnButtonShowDamageClick();
    void OnButtonControl1Click() { ChooseHand(/*isRight=*/true, kNoRightHandYetText); }
    void OnButtonControl2Click() { ChooseHand(/*isRight=*/false, kNoLeftHandYetText); }
    void OnSensitivityChange(float value) { edited.sensitivity = value; }
    // The player has let go of the sensitivity's slider. The first call does nothing: the new value then only
    // counts when he accepts.
    void SenRelease();
    void NotificationOnOffClick();
    void OnButtonAcceptClick();
    void OnButtonCloseClick();

    void OnButtonGameServiceClick();
    void OnButtonSyncClick();  // calls OnSyncSaveClick, unless a download is running
    void OnSyncSaveClick();    // opens the popup in which the player uploads or downloads his save
    void OnSyncLoadClick() { OnSyncSaveClick(); }  // the popup that opens offers both directions
    void OnOpenGiftCodeClick();
    void OnOpenPrivacyOptions();
    void OnButtonChangeName();
    void OnButtonCopyID();
    void OnBtnEditClick();  // opens the screen on which the player arranges the battle's buttons
    void DeleteAccountClick() { AccountSteps::DeleteAccount(); }
    void OnOpenCustomerSupport();
    Action AccountRefresh();  // calls UpdateGameServiceUI, unless the screen is gone by then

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

    Settings opened;                                // the settings as they are stored
    Settings edited;                                // the copy that the player changes
    Language current_Language = Language::English;  // the marked language, which the game may not use yet
    int curTabIndex = 0;
    bool isHiding = false;  // the screen waits for the texts of a new language, and then closes
    // Whether the map's top bar (Top_HUDView) was visible before this screen hid it.
    bool isHUBShowing = false;
    bool fistTimeSetValue = true;  // whether SenRelease has not been called yet
};

}  // namespace Orvale
