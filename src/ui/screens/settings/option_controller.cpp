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

bool IsOverMap() { return DSystem::instance()->curSceneID == SceneID::Map; }

void ShowChosen(engine::Button& button, bool isChosen) {
    button.SetColour(isChosen ? engine::Palette::Mint : engine::Palette::Plain);
}

void ShowSwitch(engine::Button& button, bool isOn) {
    button.SetTextId(isOn ? 101662 : 101663);
    ShowChosen(button, isOn);
}

void ShowTabHeader(engine::Image& header, bool isOpen, float seconds) {
    engine::Tween::KillAllOf(header);
    header.FadeTo(isOpen ? 1 : 0, seconds).Unscaled();
    header.Object().GetBelow<engine::Label>(true)->SetColour(isOpen ? engine::Palette::Text
                                                                    : engine::Palette::QuietText);
}

}  // namespace

void LanguagesOptionItem::OnClickSelectLanguage() {
    Object().GetAbove<OptionController>()->OnSelectLanguage(language);
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
}

// ---- The copy

OptionController::Settings OptionController::Settings::Stored() {
    const auto& record = *DSystem::instance()->userData;
    return {record.isEnableSoundBG(), record.isEnableSoundEffect(),
            record.isEnableXRay,      record.isControlRightHand,
            record.isUseNotification, record.isAutoBuyAmmo,
            record.isRedBlood,        record.isFastAnim,
            record.showDamageType,    DSystem::instance()->GetValueSliderSen()};
}

void OptionController::Settings::Store() const {
    auto& record = *DSystem::instance()->userData;
    record.SetIsEnableSoundBG(music);
    record.SetIsEnableSoundEffect(soundEffects);
    record.isEnableXRay = xRay;
    const bool hasChangedHands = std::exchange(record.isControlRightHand, rightHand) != rightHand;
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
    txtVer->SetText(DUtil::GetString("Version: ", false) + std::string(BuildInfo::BuildVersion));
    txtBuiNum->SetText(DUtil::GetString("Build: ", false) + engine::ToText(BuildInfo::BuildNumber));
    for (int i = 0; i < static_cast<int>(TabHeaders.size()); ++i)
        ShowTabHeader(*TabHeaders[i], i == curTabIndex, 0);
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
    const bool isInOtherBattle =
        game.gameCurState == GameState::GAME_STATE_IGM && game.missiontype() != MissionType::Normal;
    goXRay->SetActive(!AutoDetectCountry::IsKR() && !isInOtherBattle);
    UpdateGameServiceUI();
    goGiftcode->SetActive(IsOverMap() && ServerConfigManager::instance()->IsEnableGiftCode &&
                          !EventShortTimeController::IsInSpecialSpace());
    goSensitive->SetActive(IsOverMap() || game.missiontype() != MissionType::AR);
    goDownloads->SetActive(IsOverMap() && DownloadAllController::IsOffered());
    goPrivacy->SetActive(engine::Consent::Current().HasForm());
    const ServerSettings& addresses = NetworkInfos::Servers();
    goSocial->SetActive(!addresses.FACEBOOK_FANPAGE.empty() || !addresses.DISCORD_FANPAGE.empty());
    goSupport->SetActive(!addresses.SupportEmail.empty());
    btnPrivacy->SetInteractable(true);
    ControlMapHelper::ToggleCashEffect(false);
}

// What he has set outlives a look at the button layout, at his name or at the store.
void OptionController::ReadSettings() {
    const Settings stored = Settings::Stored();
    if (std::exchange(CanPlayIntroAnim, false)) {
        edited = stored;
        OnSelectLanguage(ResourceStringController::Instance()->language());
        graphics->ShowStored();
    } else if (stored.rightHand != opened.rightHand) {  // the layout has changed sides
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
    syncBtns->SetTextId(isSynchronised ? 101678 : 101677);
    syncBtns->SetInteractable(!isSynchronised);
    btnSave->SetInteractable(isOptionChanged());
}

void OptionController::OnButtonAcceptClick() {
    if (isHiding) return;
    SoundManager::instance()->PlayAudio2D(EffectID::ClickOk);
    if (isOptionChanged()) {
        edited.Store();
        if (const auto& tuner = OptimizeController::Instance())
            tuner->SetCurIndexResoulution(graphics->indexSave, false);
        DSystem::instance()->SaveGameLocal();
    }
    if (IsOverMap()) SoundManager::instance()->SetEnableSoundBG();
    if (current_Language == ResourceStringController::Instance()->language()) return HideMe();
    isHiding = true;
    StartRoutine(ChangeLanguage());
}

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
    ControlMapHelper::UpdateCountFrameClick();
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
    showDamageCurStt->SetTextId(101670 + edited.showDamageType);
    showDamageNextStt->SetTextId(101673 + edited.showDamageType);
}

void OptionController::OnButtonOpenTab(int index) {
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
    if (index == curTabIndex) return;
    ShowTabHeader(*TabHeaders.at(curTabIndex), false, 0.5f);
    ShowTabHeader(*TabHeaders.at(index), true, 0.5f);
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
    edited.showDamageType = (edited.showDamageType + 1) % 3;
    UpdateShowDamage();
}

void OptionController::ChooseHand(bool isRight, int refusal) {
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
    if (DTutorialManager::isTutorialPlay) return DSystem::instance()->ShowNotify(DUtil::GetString(refusal));
    edited.rightHand = isRight;
    ShowSettings();
}

void OptionController::SenRelease() {
    if (!std::exchange(fistTimeSetValue, false)) DSystem::instance()->SetSensitivity(edited.sensitivity);
}

void OptionController::NotificationOnOffClick() {
    bool& isOn = DSystem::instance()->userData->isUseNotification;
    edited.notifications = opened.notifications = isOn = !isOn;
    LocalNotificationManager::InitAllNotifications();
}

}  // namespace Orvale
