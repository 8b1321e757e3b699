// Opens and closes the mission card, and starts the battle when the player presses its button.
#include "ui/screens/mission/mission_info_view.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_position.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/loading/config_download.h"
#include "core/event_manager.h"
#include "debug/cheats/fast_play.h"
#include "effects/sound_manager.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/ui/model_view.h"
#include "engine/ui/theme.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "liveops/short_time/event_short_time_energy_controller.h"
#include "liveops/short_time/event_short_time_energy_view.h"
#include "loading/loading_manager.h"
#include "meta/farm/farm_card.h"
#include "meta/farm/farm_mode_manager.h"
#include "meta/guns/shop/weapon_shop_view.h"
#include "meta/power/popup_increase_power.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "shop/vip_marks.h"
#include "terms/effect_id.h"
#include "tutorial/hints/tutorial_node2.h"
#include "tutorial/tutorial_hand.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/loading/place_backdrop.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/mission/battle_equipment.h"
#include "ui/screens/mission/download_scene_ugui_ctrl.h"
#include "ui/screens/mission/lost_mission.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/ui_state.h"

namespace Orvale {

DESCRIBE(MissionInfoView, title, lbmission, txtMissionDiff, imgDifficulty, picScene, picZB, lbNameZB, lbWaves,
         powerLbl, addStarNum, arrStarA, arrStarInactive, imgWarning, goPowerEnough, _gunPowerNoti,
         txtRewardCash, txtCashBonusByBooster, goRewards, goCashMissionProgress, goRecommendAndRewards,
         GoEnergy, battleEquipment, downloadCtrl, btnStart, btnUpgrade, btnUpgradeFirst, OnStartClick,
         OnButtonForceStart, OnUpgradeClick, OnShopClick, OnBackClick, farmCard, cashByVip, perkCash,
         cashMarks, rule, ruleIcon, ruleText)

namespace {

constexpr int kTooWeakText = 101901;
// A player who has won a later mission is no longer warned that he is too weak.
constexpr int kLastCheckedMission = 49;
constexpr int kNoTutorialId = -1;  // for SetTrigger, which gets a number only from the gun shop
engine::Ref<MissionInfoView> missionInfoView;

void TrackCardAction(std::string_view action) {
    AppsflyerEventTracking::TrackEventLobbyInteract("Battle", AppsflyerEventTracking::LobbyMission(), action);
}

// The cheapest gun that the player doesn't own; of several with this price, the last one in the table.
// nullptr if he has all guns.
const ItemConfig* CheapestGunToBuy() {
    const ItemConfig* cheapest = nullptr;
    for (const ItemConfig* gun : *ConfigManager::instance()->configItem())
        if (!DSystem::instance()->userData->Inventory().contains(gun->idItem) &&
            (!cheapest || gun->price <= cheapest->price))
            cheapest = gun;
    return cheapest;
}

}  // namespace

const engine::Ref<MissionInfoView>& MissionInfoView::instance() { return missionInfoView; }

void MissionInfoView::OnCreate() {
    View::OnCreate();
    missionInfoView = this;
    LoadingManager::LoadingSceneStart().Add(this, &MissionInfoView::LoadingSceneStart);
    GameDirector::Events().AddEventHandler<&MissionInfoView::Dispatch>(this);
    GameDirector::Events().AddEventHandler<&MissionInfoView::DispatchMissionInfo>(this);
}

// A hand can lead the player through the gun shop to more power. Back on this card, he no longer needs it.
void MissionInfoView::OnEnable() { WeaponShopView::StopLeading(); }

void MissionInfoView::OnDestroy() {
    LoadingManager::LoadingSceneStart().Remove(this, &MissionInfoView::LoadingSceneStart);
    GameDirector::Events().RemoveEventHandler<&MissionInfoView::Dispatch>(this);
    GameDirector::Events().RemoveEventHandler<&MissionInfoView::DispatchMissionInfo>(this);
}

// On the map, a hand points new players to a mission. If this is the card of that mission, the hand now
// points to the button that the player should press next.
void MissionInfoView::OnLateFrame() {
    const auto& map = ControlMapView::instance();
    if (engine::Time::UnscaledNow() < timeTutorial || IsShowAnimPlaying || !battle || !map) return;
    const bool hasHandLedHere = battle->battleInfoID == map->cacheBattleInfoIDForTutorial;
    if (!hasHandLedHere) return;
    if (!tutorialHand) tutorialHand = TutorialHand::Make(Object());
    if (!QuickTutorial::CheckPlayExtraTutorial(tutorialHand->Object())) return;  // the hand must not show
    // PlayAnimY points from above or below, as the hand must not cover the power beside btnUpgrade. PlayAnimX
    // with the same button twice points from the right: the back button is to the left of btnStart.
    if (btnUpgradeFirst->IsActive()) {
        tutorialHand->PlayAnimX(btnUpgradeFirst->Object(), &btnUpgradeFirst->Object());
    } else if (curPower < suggestPower && IsWarning()) {
        tutorialHand->PlayAnimY(btnUpgrade->Object());
    } else {
        tutorialHand->PlayAnimX(btnStart->Object(), &btnStart->Object());
    }
}

void MissionInfoView::PreRender() {
    constexpr float kHandDelay = 0.1f;  // seconds
    timeTutorial = engine::Time::UnscaledNow() + kHandDelay;
    if (tutorialHand) tutorialHand->Object().SetActive(false);
    // A tutorial that waits for this card goes on.
    QZ2TutorialController::SetTrigger(TutorialTriggerType::BattleInfo, kNoTutorialId, /*isOn=*/true);
    Data& data = GetState()->MissionInfoData;
    keepmissiontype = false;
    // The game chooses the hijack's level (`IdMark`) when the card opens for the first time, and after each
    // hijack. A level that the player has chosen with the arrows stays while he visits the shop or a popup.
    const bool isLevelChosen = data.IdMark != 0 && !DSystem::instance()->playedFarmMode;
    if (IsFarmCard() && !isLevelChosen) {
        DSystem::instance()->current_FarmModeMission = FarmModeManager::Instance()->LevelToOpen();
        data.IdMark = DSystem::instance()->current_FarmModeMission;
    }
    ShowMissionInfo(data.MissionType, data.IdMark);
    // "Ready for play": the bot may press Start.
    data.ReadForPlay = btnStart->Object().IsActiveSelf() && battle;
    if (GoEnergy) GoEnergy->SetActive(EventShortTimeController::IsInSpecialSpace());  // in the Outbreak
}

// Back on the map, a mission of the campaign (or of the event) is the default again. If the card closes
// because its battle is starting, the battle still needs the chosen mission type.
void MissionInfoView::Hide() {
    View::Hide();
    const bool isStarting = DSystem::instance()->gameNextState == GameState::GAME_STATE_LOADING_SENCE;
    const bool keepsType = std::exchange(keepmissiontype, false);
    if (!keepsType && !isStarting) ResetMissionType();
    HideMe();
    QZ2TutorialController::SetTrigger(TutorialTriggerType::BattleInfo, kNoTutorialId, /*isOn=*/false);
}

// MAP_STATE_BATLE means that a screen from which a battle can start, such as this card, is open over the map.
void MissionInfoView::HideMe() {
    if (DSystem::instance()->subMapState() == SubMapState::MAP_STATE_BATLE)
        DSystem::instance()->SetSubMapState(SubMapState::MAP_STATE_NONE);
}

void MissionInfoView::LoadingSceneStart() {
    // `curSceneID` is already the scene that is about to load.
    if (DSystem::instance()->curSceneID != SceneID::Map) HideMe();
}

void MissionInfoView::ResetMissionType() {
    DSystem::instance()->SetMissiontype(
        EventShortTimeController::IsInSpecialSpace() ? MissionType::EventShortTime : MissionType::Normal);
}

bool MissionInfoView::IsFarmCard() const {
    return GetState()->MissionInfoData.MissionType == MissionType::FarmMode;
}

void MissionInfoView::ShowMissionInfo(MissionType type, int battleInfoID) {
    farmCard->SetShown(type == MissionType::FarmMode);
    if (type == MissionType::FarmMode) return ShowFarmModeInfo();
    DSystem& system = *DSystem::instance();
    MisssionInfo mission = system.userData->GetDicByBattleId(battleInfoID);  // the battle and its place
    int position = mission.idPosition;
    // The cheat "missionID" replaces the chosen mission. It uses the battle's id as the place on the map,
    // too.
    if (const int forced = FastPlay::missionID(); forced != 0 && system.GetConfigByID(forced)) {
        position = forced;
        mission = MisssionInfo(forced);
    } else if (forced != 0) {
        engine::log::Error(std::to_string(forced) + " NOT FOUND");
    }

    battle = system.GetConfigByID(mission.battleInfoID);
    const PositionConfig* place =
        ConfigManager::instance()->configPosition()->GetConfigByID(mission.idPosition);
    if (!place) battle = nullptr;
    ShowMe();
    if (!battle) return ShowUnknownMission(battleInfoID);
    // Battles with beacons are played as MissionType::Extreme, which otherwise means the tower.
    const bool hasBeacons = battle->type == "C";
    if (hasBeacons) {
        system.SetMissiontype(MissionType::Extreme);
        GetState()->UpdateMissionInfoData(MissionType::Extreme, battleInfoID);
    }
    if (position != 0) system.curMissionSelect = position;
    system.curBattleIDSelect = mission.battleInfoID;
    ShowBattle(*place);
    CheckIfBattleCDN();
}

void MissionInfoView::ShowMe() {
    if (DSystem::instance()->subMapState() == SubMapState::MAP_STATE_NONE)
        DSystem::instance()->SetSubMapState(SubMapState::MAP_STATE_BATLE);
    downloadCtrl->Hide();
    EnableSomeObjects();
}

void MissionInfoView::EnableSomeObjects() {
    // This button's steps in the two sequences of hints.
    constexpr int kStartHint = 22, kSecondStartHint = 209;
    btnStart->SetActive(true);
    TutorialNode::AddTo(btnStart->Object(), kStartHint);
    TutorialNode::AddTo<TutorialNode2>(btnStart->Object(), kSecondStartHint);
    btnStart->SetInteractable(battle != nullptr);
    ShowWayOn();
    ShowRewards(battle != nullptr);
    battleEquipment->SetGunData();
    // No mission has the type CashMission today.
    const bool isForCash = GetState()->MissionInfoData.MissionType == MissionType::CashMission;
    goRewards->SetActive(!isForCash);
    if (goCashMissionProgress) goCashMissionProgress->SetActive(isForCash);
}

// The green button is what the player should press next: normally Start. If he has lost this mission and can
// pay for more power, it is btnUpgradeFirst, and Start becomes grey but still works.
void MissionInfoView::ShowWayOn() {
    const bool hasLost = battle && GetState()->MissionInfoData.MissionType == MissionType::Normal &&
                         LostMission::Is(battle->battleInfoID);
    const bool isUpgradeFirst = hasLost && IsWarning();
    btnUpgradeFirst->SetActive(isUpgradeFirst);
    if (isUpgradeFirst) btnUpgradeFirst->SetTextId(PopupIncreasePower::TextOfNextWay());
    btnUpgrade->SetActive(!isUpgradeFirst);
    btnStart->SetColour(engine::Theme::ColourOf(isUpgradeFirst ? "Plain" : "Mint"));
}

void MissionInfoView::ShowRewards(bool shown) {
    goRecommendAndRewards->SetAlpha(shown ? 1 : 0);
    goRecommendAndRewards->SetBlocksTouches(shown);
    goRecommendAndRewards->SetInteractable(shown);
}

// ---- Buttons

// A missing battle needs no warning: OnButtonForceStart then does nothing.
void MissionInfoView::OnStartClick() {
    QZ2TutorialController::TutorialNodeTypeClick(TutorialNodeType::StartBattle);  // the tutorial may go on
    if (!battle || PassConditionToStartBattle()) return OnButtonForceStart();
    TrackCardAction("FIRE");
    SoundManager::instance()->PlayAudio2D(EffectID::N_Fire_Mission);
    // The popup leads to more power. Another button of the popup calls OnButtonForceStart.
    GetState()->UpdateIncreasePowerData(DUtil::GetString(kTooWeakText), curPower, suggestPower);
    GUIManager::instance()->ShowView<Popup_IncreasePowerView>();
}

void MissionInfoView::OnButtonForceStart() {
    if (!battle) return;
    TrackCardAction("FIRE");
    SoundManager::instance()->PlayAudio2D(EffectID::N_Fire_Mission);
    RealStart();
}

void MissionInfoView::RealStart() {
    PlaceBackdrop::Remember(*picScene, battle->strSetWeather);  // the loading screen uses this picture
    if (IsFarmCard()) return FarmModeManager::Instance()->OnClickStartBattle_FarmMode();
    // A battle of the Outbreak costs one energy. StartBattle takes it, or returns false if there is none.
    if (DSystem::instance()->missiontype() == MissionType::EventShortTime &&
        !EventShortTimeEnergyController::instance()->StartBattle())
        return EventShortTimeEnergyView::OfferEnergy();
    ControlMapHelper::ShowBattleNotification();  // in spite of its name, starts to load the battle
}

// A player who is too weak is only warned if he can do something about it (IsWarning).
bool MissionInfoView::PassConditionToStartBattle() const {
    return curPower >= suggestPower ||
           DSystem::instance()->userData->highestMissionWonId > kLastCheckedMission || !IsWarning();
}

// In spite of its name this doesn't compare the power: it tells whether the player can buy more.
bool MissionInfoView::IsWarning() const {
    const std::int64_t cash = DSystem::instance()->userData->GameMoney();
    const ItemConfig* gun = CheapestGunToBuy();
    return (GunSystem::instance()->CanUpgradeGun() && cash >= GunSystem::instance()->GetGunUpgradePrice()) ||
           (gun && cash >= gun->price);
}

void MissionInfoView::OnUpgradeClick() { PopupIncreasePower::GoShopToUpgradeWeapon(); }
void MissionInfoView::OnShopClick() { GUIManager::instance()->ShowView<Screen_WeaponShopView>(); }
void MissionInfoView::OnBackClick() { GUIManager::instance()->BackHandle(ViewLayerType::Main); }
void MissionInfoView::SetupEquipment() { DSystem::instance()->FixedWrongEquipWeapon(); }

// ---- Downloads

// Offers a download if content of this battle is missing. Several neighbouring missions share one download.
void MissionInfoView::CheckIfBattleCDN() {
    const int id = battle->battleInfoID;
    const ConfigDownloadRecord* range =
        ConfigManager::instance()->configDownload()->GetConfigDownloadByID(id);
    OfferDownload(GetSceneToDownload(id, range ? range->BattleIDStart : id, range ? range->BattleIDEnd : id));
}

void MissionInfoView::OfferDownload(const MissingBundles& missing) {
    if (missing.HaveCome()) return;  // everything has been downloaded
    btnStart->SetActive(false);
    farmCard->HideButtons();
    ShowRewards(false);
    // In spite of its name, CheckDownloadScene shows the panel with the download button.
    downloadCtrl->CheckDownloadScene(missing.scenes, Screen_MissionInfoView::DescribedType(), missing.zombies,
                                     missing.guns);
}

MissingBundles MissionInfoView::GetSceneToDownload(int battleID, int first, int last) {
    MissingBundles missing;
    // `isNext` marks the chosen battle, whose kinds of enemies are remembered for its load.
    for (int id = first; id <= last; ++id)
        if (const BattleConfig* other = DSystem::instance()->GetMainMissionBattleConfigById(id))
            missing.AddBattle(*other, /*isNext=*/id == battleID);
    missing.AddEquippedGuns();
    return missing;
}

// A download has ended. Other screens get this event too, so its query names the screen that has started the
// download.
void MissionInfoView::Dispatch(const DownloadSceneActionEvent& event) {
    if (Query::GetString("currentView", event.QueryStr) != Screen_MissionInfoView::DescribedType().name)
        return;
    if (IsFarmCard())
        ShowFarmModeInfo();  // also brings back the buttons that only the hijack has
    else
        EnableSomeObjects();
    GetState()->MissionInfoData.ReadForPlay = true;
}

// With this event, the bot presses the buttons of the card.
void MissionInfoView::DispatchMissionInfo(const MissionInfoActionEvent& event) {
    if (event.ActionType == MissionInfoViewAction::StartMission)
        OnStartClick();
    else if (!DownloadSceneUGUICtrl::IsDownloading())
        downloadCtrl->OnDownloadClick();
}

}  // namespace Orvale
