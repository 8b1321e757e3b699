#include "ui/screens/settings/option_controller.h"

#include "core/build_info.h"
#include "effects/sound_manager.h"
#include "engine/data/settings_store.h"
#include "engine/services/device_services.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/performance/graphics_controller.h"
#include "game/performance/optimize_controller.h"
#include "game/server_config_manager.h"
#include "game/time_scale_manager.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "net/network_infos.h"
#include "services/auto_detect_country.h"
#include "services/local_notification_manager.h"
#include "terms/effect_id.h"
#include "tutorial/d_tutorial_manager.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/localized_text_component.h"
#include "ui/resource_string_controller.h"
#include "ui/screens/hud/button_layout.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/screens/settings/download_all_controller.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/top_bars.h"
#include "ui/top_persistent_hud.h"

namespace Orvale {

DESCRIBE(LanguagesOptionItem, language, go_BorderSelected, OnClickSelectLanguage)
DESCRIBE(OptionController, TabHeaders, Tabs, musicLb, soundLb, xRayLb, btnRightHand, btnLeftHand, syncBtns,
         btnPlaySevices, btnSave, btnPrivacy, txtUserId, txtUsername, txtSave, showDamageCurStt,
         showDamageNextStt, txtVer, txtBuiNum, senSlider, goXRay, goSensitive, goGiftcode, goPrivacy,
         goSocial, goSupport, goDownloads, imgBG, languagesOptionItems, graphics, OnButtonOpenTab,
         OnButtonMusicClick, OnButtonSoundClick, OnButtonXRayClick, OnButtonShowDamageClick,
         OnButtonControl1Click, OnButtonControl2Click, OnSensitivityChange, SenRelease,
         NotificationOnOffClick, OnButtonAcceptClick, OnButtonCloseClick, OnButtonGameServiceClick,
         OnButtonSyncClick, OnSyncSaveClick, OnSyncLoadClick, OnOpenGiftCodeClick, OnOpenPrivacyOptions,
         OnButtonChangeName, OnButtonCopyID, OnBtnEditClick, DeleteAccountClick, OnOpenCustomerSupport)

namespace {

constexpr int kOnText = 101662, kOffText = 101663;
constexpr int kSyncText = 101677, kInSyncText = 101678;
// The setting for damage numbers. Each constant is the first of three texts: for the current setting, and for
// the one that a click chooses.
constexpr int kDamageShownText = 101670, kNextDamageText = 101673;
constexpr float kTabFade = 0.5f;  // seconds

bool IsOverMap() { return DSystem::instance()->curSceneID == SceneID::Map; }

void ShowChosen(engine::Button& button, bool isChosen) {
    button.SetColour(isChosen ? engine::Palette::Mint : engine::Palette::Plain);
}

void ShowSwitch(engine::Button& button, bool isOn) {
    button.SetTextId(isOn ? kOnText : kOffText);
    ShowChosen(button, isOn);
}

// Fades the picture behind a tab's name in or out.
void ShowTabHeader(engine::Image& header, bool isOpen, float seconds) {
    engine::Tween::KillAllOf(header);
    header.FadeTo(isOpen ? 1 : 0, seconds).Unscaled();
    header.Object()
        .GetBelow<engine::Label>(/*withInactive=*/true)
        ->SetColour(isOpen ? engine::Palette::Text : engine::Palette::QuietText);
}

}  // namespace

void LanguagesOptionItem::OnClickSelectLanguage() {
    Object().GetAbove<OptionController>()->OnSelectLanguage(language);
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
}

// ---- The copy

OptionController::Settings OptionController::Settings::Stored() {
    const auto& record = *DSystem::instance()->userData;
    return {.music = record.isEnableSoundBG(),
            .soundEffects = record.isEnableSoundEffect(),
            .xRay = record.isEnableXRay,
            .rightHand = record.isControlRightHand,
            .notifications = record.isUseNotification,
            .autoBuy = record.isAutoBuyAmmo,
            .redBlood = record.isRedBlood,
            .fastAnim = record.isFastAnim,
            .showDamageType = record.showDamageType,
            .sensitivity = DSystem::instance()->GetValueSliderSen()};
}

void OptionController::Settings::Store() const {
    auto& record = *DSystem::instance()->userData;
    record.SetIsEnableSoundBG(music);
    record.SetIsEnableSoundEffect(soundEffects);
    record.isEnableXRay = xRay;
    const bool hasChangedHands = record.isControlRightHand != rightHand;
    record.isControlRightHand = rightHand;
    // The area for aiming is on the left for a right-handed player. So the layout has to change sides, too.
    if (hasChangedHands && record.CBDCurrent.IsAimLeft != rightHand) {
        ButtonLayout::SwitchSides(record.CBDCurrent);
        DSystem::instance()->SaveCBD();
    }
    record.isUseNotification = notifications;
    record.isAutoBuyAmmo = autoBuy;
    record.isRedBlood = redBlood;
    record.isFastAnim = fastAnim;
    record.showDamageType = showDamageType;
    DSystem::instance()->SetSensitivity(sensitivity);
}

bool OptionController::isOptionChanged() const {
    return edited != opened || current_Language != ResourceStringController::Instance()->language() ||
           graphics->indexSave != engine::Index(OptimizeController::GetCurPerformance());
}

// ---- Coming and going

void OptionController::OnCreate() {
    View::OnCreate();
    // GetString returns these texts unchanged, and ignores its second argument. So the two labels are never
    // translated.
    txtVer->SetText(DUtil::GetString("Version: ", false) + std::string(BuildInfo::BuildVersion));
    txtBuiNum->SetText(DUtil::GetString("Build: ", false) + engine::ToText(BuildInfo::BuildNumber));
    for (int i = 0; i < static_cast<int>(TabHeaders.size()); ++i)
        ShowTabHeader(*TabHeaders[i], i == curTabIndex, /*seconds=*/0);
}

void OptionController::OnEnable() {
    ShowMe();
    SetUsername();
    isHUBShowing = GUIManager::IsHUBActive();
    GUIManager::instance()->SetActivePersistent(Top_HUDView::DescribedType(), false);
}

void OptionController::OnDisable() {
    if (isHUBShowing && DSystem::instance() && GameDirector::IsValid())
        GUIManager::instance()->SetActivePersistent(Top_HUDView::DescribedType(), true);
}

void OptionController::ShowMe() {
    DSystem& game = *DSystem::instance();
    isHiding = false;
    ReadSettings();
    if (game.subMapState() == SubMapState::MAP_STATE_NONE) game.SetSubMapState(SubMapState::MAP_STATE_OPTION);
    imgBG->SetActive(IsOverMap());
    // This switch belongs to the x-ray view of the kill-cam. In Korea the game shows no gore, so there is no
    // switch. Over a paused battle, it shows only in missions of the campaign.
    const bool isInOtherBattle =
        game.gameCurState == GameState::GAME_STATE_IGM && game.missiontype() != MissionType::Normal;
    goXRay->SetActive(!AutoDetectCountry::IsKR() && !isInOtherBattle);
    UpdateGameServiceUI();
    // There are no gift codes in the Outbreak (IsInSpecialSpace), an event with a campaign of its own.
    goGiftcode->SetActive(IsOverMap() && ServerConfigManager::instance()->IsEnableGiftCode &&
                          !EventShortTimeController::IsInSpecialSpace());
    goSensitive->SetActive(IsOverMap() || game.missiontype() != MissionType::AR);
    goDownloads->SetActive(IsOverMap() && DownloadAllController::IsOffered());
    goPrivacy->SetActive(engine::Consent::Current().HasForm());
    const ServerSettings& addresses = NetworkInfos::Servers();
    goSocial->SetActive(!addresses.FACEBOOK_FANPAGE.empty() || !addresses.DISCORD_FANPAGE.empty());
    goSupport->SetActive(!addresses.SupportEmail.empty());
    btnPrivacy->SetInteractable(true);
    ControlMapHelper::ToggleCashEffect(false);  // has no effect, as nothing handles this order
}

// Makes the copy that the player changes. If he only returns from another screen, for example from the layout
// of the buttons, the copy keeps the changes that he has not accepted yet.
void OptionController::ReadSettings() {
    const Settings stored = Settings::Stored();
    // The base class sets CanPlayIntroAnim when the screen opens.
    const bool isOpenedAnew = std::exchange(CanPlayIntroAnim, false);
    if (isOpenedAnew) {
        edited = stored;
        OnSelectLanguage(ResourceStringController::Instance()->language());
        graphics->ShowStored();
    } else if (stored.rightHand != opened.rightHand) {
        // The player has swapped the sides on the screen with the layout, which also changes his hand.
        edited.rightHand = stored.rightHand;
    }
    opened = stored;
    senSlider->SetValueSilently(edited.sensitivity);
    ShowSettings();
}

void OptionController::HideMe() {
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_OPTION) game.SetSubMapState(SubMapState::MAP_STATE_NONE);
    GUIManager::instance()->BackHandle(IsOverMap() ? ViewLayerType::Main : ViewLayerType::Topmost);
}

void OptionController::OnFrame() {
    const bool isSynchronised = DSystem::instance()->userData->isSynchonized;
    syncBtns->SetTextId(isSynchronised ? kInSyncText : kSyncText);
    syncBtns->SetInteractable(!isSynchronised);
    btnSave->SetInteractable(isOptionChanged());
}

void OptionController::OnButtonAcceptClick() {
    if (isHiding) return;
    SoundManager::instance()->PlayAudio2D(EffectID::ClickOk);
    if (isOptionChanged()) {
        edited.Store();
        if (const auto& tuner = OptimizeController::Instance())
            // In spite of its name, this function stores the chosen graphics quality.
            tuner->SetCurIndexResoulution(graphics->indexSave, /*immediately=*/false);
        DSystem::instance()->SaveGameLocal();
    }
    // Over a paused battle, the music stays silent until the player goes on.
    if (IsOverMap()) SoundManager::instance()->SetEnableSoundBG();
    if (current_Language == ResourceStringController::Instance()->language()) return HideMe();
    isHiding = true;
    StartRoutine(ChangeLanguage());
}

// The screen closes when the new texts have been loaded. The top bar outlives the screen, so its texts are
// replaced here.
engine::Routine<> OptionController::ChangeLanguage() {
    const auto texts = ResourceStringController::Instance();
    texts->SetLanguage(current_Language);
    engine::SettingsStore::Flush();
    texts->LoadBundleData();
    while (!texts->Loaded) co_await engine::NextFrame();
    if (const auto& bar = TopPersistentHUD::Instance())
        for (const auto& label : bar->Object().GetAllBelow<LocalizedText_Component>()) label->LoadText();
    HideMe();
}

void OptionController::OnButtonCloseClick() {
    if (isHiding) return;
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    ControlMapHelper::UpdateCountFrameClick();  // or the map below would take the same click, too
    // `fastAnim` is the speed of the map. Unlike the other settings, it counts even if the player doesn't
    // accept.
    if (const auto& speeds = TimeScaleManager::instance(); speeds->IsAvailableInHomeScene()) {
        speeds->SetDefaultHomeSceneSpeed();
        if (edited.fastAnim) speeds->ToggleHomeSceneSpeedMode();
        DSystem::instance()->userData->isFastAnim = edited.fastAnim;
    }
    HideMe();
}

// ---- Editing

void OptionController::ShowSettings() {
    ShowSwitch(*musicLb, edited.music);
    ShowSwitch(*soundLb, edited.soundEffects);
    ShowSwitch(*xRayLb, edited.xRay);
    ShowChosen(*btnRightHand, edited.rightHand);
    ShowChosen(*btnLeftHand, !edited.rightHand);
    UpdateShowDamage();
}

void OptionController::UpdateShowDamage() {
    showDamageCurStt->SetTextId(kDamageShownText + edited.showDamageType);
    showDamageNextStt->SetTextId(kNextDamageText + edited.showDamageType);
}

void OptionController::OnButtonOpenTab(int index) {
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
    if (index == curTabIndex) return;
    ShowTabHeader(*TabHeaders.at(curTabIndex), /*isOpen=*/false, kTabFade);
    ShowTabHeader(*TabHeaders.at(index), /*isOpen=*/true, kTabFade);
    for (const auto& page : Tabs) page->SetActive(page == Tabs.at(index));
    curTabIndex = index;
}

void OptionController::OnSelectLanguage(Language language) {
    current_Language = language;
    for (const auto& item : languagesOptionItems)
        item->go_BorderSelected->SetActive(item->language == language);
}

void OptionController::Flip(bool& setting) {
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
    setting = !setting;
    ShowSettings();
}

void OptionController::OnButtonShowDamageClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
    constexpr int kKindsOfDisplay = 3;
    edited.showDamageType = (edited.showDamageType + 1) % kKindsOfDisplay;
    UpdateShowDamage();
}

void OptionController::ChooseHand(bool isRight, int refusal) {
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
    if (DTutorialManager::isTutorialPlay) return DSystem::instance()->ShowNotify(DUtil::GetString(refusal));
    edited.rightHand = isRight;
    ShowSettings();
}

void OptionController::SenRelease() {
    const bool isFirst = std::exchange(fistTimeSetValue, false);
    if (!isFirst) DSystem::instance()->SetSensitivity(edited.sensitivity);
}

// Counts at once. Both copies change, too, so that Accept doesn't bring the old value back.
void OptionController::NotificationOnOffClick() {
    bool& isOn = DSystem::instance()->userData->isUseNotification;
    isOn = !isOn;
    opened.notifications = isOn;
    edited.notifications = isOn;
    LocalNotificationManager::InitAllNotifications();
}

}  // namespace Orvale
