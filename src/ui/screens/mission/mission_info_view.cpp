// The card's life, and the way from its start button into the battle.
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
constexpr int kLastCheckedMission = 49;  // whoever has won more knows what he is doing
engine::Ref<MissionInfoView> missionInfoView;

void TrackCardAction(std::string_view action) {
    AppsflyerEventTracking::TrackEventLobbyInteract("Battle", AppsflyerEventTracking::LobbyMission(), action);
}

// Of equal ones the later; none when the player has them all.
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

void MissionInfoView::OnEnable() { WeaponShopView::StopLeading(); }

void MissionInfoView::OnDestroy() {
    LoadingManager::LoadingSceneStart().Remove(this, &MissionInfoView::LoadingSceneStart);
    GameDirector::Events().RemoveEventHandler<&MissionInfoView::Dispatch>(this);
    GameDirector::Events().RemoveEventHandler<&MissionInfoView::DispatchMissionInfo>(this);
}

// The hand that has pointed at this mission on the map goes on to the button that he should press.
void MissionInfoView::OnLateFrame() {
    const auto& map = ControlMapView::instance();
    if (engine::Time::UnscaledNow() < timeTutorial || IsShowAnimPlaying || !battle || !map ||
        battle->battleInfoID != map->cacheBattleInfoIDForTutorial)
        return;
    if (!tutorialHand) tutorialHand = TutorialHand::Make(Object());
    if (!QuickTutorial::CheckPlayExtraTutorial(tutorialHand->Object())) return;
    if (btnUpgradeFirst->IsActive()) {
        tutorialHand->PlayAnimX(btnUpgradeFirst->Object(), &btnUpgradeFirst->Object());
    } else if (curPower < suggestPower && IsWarning()) {
        tutorialHand->PlayAnimY(btnUpgrade->Object());  // beside it stand the numbers that it is about
    } else {
        tutorialHand->PlayAnimX(btnStart->Object(), &btnStart->Object());  // at the left it would lie on Back
    }
}

void MissionInfoView::PreRender() {
    constexpr float kHandDelay = 0.1f;
    timeTutorial = engine::Time::UnscaledNow() + kHandDelay;
    if (tutorialHand) tutorialHand->Object().SetActive(false);
    QZ2TutorialController::SetTrigger(TutorialTriggerType::BattleInfo, -1, true);
    Data& data = GetState()->MissionInfoData;
    keepmissiontype = false;
    // What he chooses by the arrows stays while he looks into the shop or a popup.
    if (IsFarmCard() && (data.IdMark == 0 || DSystem::instance()->playedFarmMode))
        data.IdMark = DSystem::instance()->current_FarmModeMission =
            FarmModeManager::Instance()->LevelToOpen();
    ShowMissionInfo(data.MissionType, data.IdMark);
    data.ReadForPlay = btnStart->Object().IsActiveSelf() && battle;
    if (GoEnergy) GoEnergy->SetActive(EventShortTimeController::IsInSpecialSpace());
}

// The battle that is starting keeps its kind.
void MissionInfoView::Hide() {
    View::Hide();
    const bool isStarting = DSystem::instance()->gameNextState == GameState::GAME_STATE_LOADING_SENCE;
    if (!std::exchange(keepmissiontype, false) && !isStarting) ResetMissionType();
    HideMe();
    QZ2TutorialController::SetTrigger(TutorialTriggerType::BattleInfo, -1, false);
}

void MissionInfoView::HideMe() {
    if (DSystem::instance()->subMapState() == SubMapState::MAP_STATE_BATLE)
        DSystem::instance()->SetSubMapState(SubMapState::MAP_STATE_NONE);
}

void MissionInfoView::LoadingSceneStart() {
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
    MisssionInfo mission = system.userData->GetDicByBattleId(battleInfoID);
    int position = mission.idPosition;
    if (const int forced = FastPlay::missionID(); forced != 0 && system.GetConfigByID(forced))
        mission = MisssionInfo(position = forced);
    else if (forced != 0)
        engine::log::Error(std::to_string(forced) + " NOT FOUND");

    battle = system.GetConfigByID(mission.battleInfoID);
    const PositionConfig* place =
        ConfigManager::instance()->configPosition()->GetConfigByID(mission.idPosition);
    if (!place) battle = nullptr;
    ShowMe();
    if (!battle) return ShowUnknownMission(battleInfoID);
    if (battle->type == "C") {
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
    constexpr int kStartHint = 22, kSecondStartHint = 209;
    btnStart->SetActive(true);
    TutorialNode::AddTo(btnStart->Object(), kStartHint);
    TutorialNode::AddTo<TutorialNode2>(btnStart->Object(), kSecondStartHint);
    btnStart->SetInteractable(battle != nullptr);
    ShowWayOn();
    ShowRewards(battle != nullptr);
    battleEquipment->SetGunData();
    const bool isForCash = GetState()->MissionInfoData.MissionType == MissionType::CashMission;
    goRewards->SetActive(!isForCash);
    if (goCashMissionProgress) goCashMissionProgress->SetActive(isForCash);
}

// One button is green: what he should do next.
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

void MissionInfoView::OnStartClick() {
    QZ2TutorialController::TutorialNodeTypeClick(TutorialNodeType::StartBattle);
    if (!battle || PassConditionToStartBattle()) return OnButtonForceStart();
    TrackCardAction("FIRE");
    SoundManager::instance()->PlayAudio2D(EffectID::N_Fire_Mission);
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
    PlaceBackdrop::Remember(*picScene, battle->strSetWeather);
    if (IsFarmCard()) return FarmModeManager::Instance()->OnClickStartBattle_FarmMode();
    if (DSystem::instance()->missiontype() == MissionType::EventShortTime &&
        !EventShortTimeEnergyController::instance()->StartBattle())
        return EventShortTimeEnergyView::OfferEnergy();
    ControlMapHelper::ShowBattleNotification();
}

bool MissionInfoView::PassConditionToStartBattle() const {
    return curPower >= suggestPower ||
           DSystem::instance()->userData->highestMissionWonId > kLastCheckedMission || !IsWarning();
}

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

void MissionInfoView::CheckIfBattleCDN() {
    const int id = battle->battleInfoID;
    const ConfigDownloadRecord* range =
        ConfigManager::instance()->configDownload()->GetConfigDownloadByID(id);
    OfferDownload(GetSceneToDownload(id, range ? range->BattleIDStart : id, range ? range->BattleIDEnd : id));
}

void MissionInfoView::OfferDownload(const MissingBundles& missing) {
    if (missing.HaveCome()) return;
    btnStart->SetActive(false);
    farmCard->HideButtons();
    ShowRewards(false);
    downloadCtrl->CheckDownloadScene(missing.scenes, Screen_MissionInfoView::DescribedType(), missing.zombies,
                                     missing.guns);
}

MissingBundles MissionInfoView::GetSceneToDownload(int battleID, int first, int last) {
    MissingBundles missing;
    for (int id = first; id <= last; ++id)
        if (const BattleConfig* other = DSystem::instance()->GetMainMissionBattleConfigById(id))
            missing.AddBattle(*other, id == battleID);
    missing.AddEquippedGuns();
    return missing;
}

void MissionInfoView::Dispatch(const DownloadSceneActionEvent& event) {
    if (Query::GetString("currentView", event.QueryStr) != Screen_MissionInfoView::DescribedType().name)
        return;
    IsFarmCard() ? ShowFarmModeInfo() : EnableSomeObjects();
    GetState()->MissionInfoData.ReadForPlay = true;
}

void MissionInfoView::DispatchMissionInfo(const MissionInfoActionEvent& event) {
    if (event.ActionType == MissionInfoViewAction::StartMission)
        OnStartClick();
    else if (!DownloadSceneUGUICtrl::IsDownloading())
        downloadCtrl->OnDownloadClick();
}

}  // namespace Orvale
