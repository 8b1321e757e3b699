#include "meta/tower/tower_info_view.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "core/double_extensions.h"
#include "core/event_manager.h"
#include "core/is_one_of.h"
#include "effects/sound_manager.h"
#include "engine/core/log.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "game/save/stored_value.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "liveops/passes/pass_notifiers.h"
#include "liveops/passes/tower_pass_flow.h"
#include "loading/download_manager.h"
#include "loading/loading_manager.h"
#include "meta/guns/gun_deals.h"
#include "meta/guns/shop/weapon_shop_view.h"
#include "meta/power/popup_increase_power.h"
#include "meta/tower/popup_tower_reward_info_view.h"
#include "meta/tower/tower_gift.h"
#include "meta/tower/tower_loadout.h"
#include "meta/tower/tower_map_bg.h"
#include "terms/effect_id.h"
#include "terms/shared_text.h"
#include "ui/actions/gui_action_event.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"  // GUIManager
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_node.h"
#include "ui/host/older_gui_manager.h"  // GuiManager, an older class
#include "ui/parts/block_ray_cast.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/screens/mission/download_scene_ugui_ctrl.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/tween_util.h"
#include "ui/ui_state.h"

namespace Orvale {

DESCRIBE(TowerInfoView, txtArea, lbspecialmissiondes, txtGoldReward, txtCashReward, txtGift, txtPowerPlayer,
         txtPowerRequired, txtGun, panelGold, panelCash, panelGift, groupTowerPass, goRecommendAndRewards,
         _gunPowerNoti, VerticalLine, imgGift, picGunRecommend, imgTabTitle, imgTabWarning, goClaimeds,
         btnStart, btnUpgrade, redNoti, downloadCtrl, infiniteScroll, mapHolder, OnButtonStartClick,
         OnBuyClick, OnButtonTowerPass, OnButtonRewardInfo, OnShopClick, SwitchTower, CheatTower)

namespace {

constexpr StoredInt kCurrentFloor{{"current_tower", Space::Normal}, 1};
constexpr int kTowerPosition = 206;  // the number of the tower's place on the map
constexpr int kFloorsInBlock = 6;    // see CheckIfBattleCDN
constexpr int kTypedPerSecond = 40;  // letters
constexpr int kTowerRuleText = 8404, kNeedsGunText = 101887, kNeedsPowerText = 101883,
              kTowerGuideText = 101882;
constexpr float kInputPause = 0.5f;  // for so many seconds the new screen ignores clicks
constexpr auto kWrongTable = "A floor of the tower is wrong in its table";

// The gun with which the floor must be played.
const ItemConfig* GunOf(const BattleConfig* floor) {
    return floor ? ConfigManager::instance()->configItem()->GetConfigByID(floor->suggestGun) : nullptr;
}

// The guide explains the tower, and points at the start button. TrackData reports both steps to analytics.
engine::Routine<> TowerLesson(QuickTutorial::Node start) {
    co_await QuickTutorial::Expect(engine::Until(
        [] { return TowerInfoView::Instance && TowerInfoView::Instance->Object().IsActive(); }));
    co_await QuickTutorial::ShowNPC(DUtil::GetString(kTowerGuideText));
    co_await QuickTutorial::TrackData(1, "TOWER");
    co_await QuickTutorial::ShowNode(start, /*onWorldMap=*/false);
    co_await QuickTutorial::TrackData(2, "TOWER");
}

}  // namespace

// ---- Floors

int TowerInfoView::CurTower() { return std::max(kCurrentFloor.Get(), 1); }
void TowerInfoView::SetCurTower(int floor) { kCurrentFloor.Set(std::max(floor, 1)); }
const BattleConfig* TowerInfoView::Floor(int floor) {
    return DSystem::instance()->GetConfigByID(floor, MissionType::Extreme);
}

MissingBundles TowerInfoView::GetSceneToDownload(int firstFloor, int numberScan) {
    MissingBundles missing;
    for (int number = firstFloor; number < firstFloor + numberScan; ++number) {
        const BattleConfig* floor = Floor(number);
        if (!floor) continue;
        missing.AddGun(floor->suggestGun);
        // With `isNext`, the game would remember this floor's enemies as those of the battle that comes next.
        missing.AddBattle(*floor, /*isNext=*/false);
    }
    return missing;
}

void TowerInfoView::CheatTower(int floor) {
    SetCurTower(floor);
    PreRender();
}

// ---- The screen's life

void TowerInfoView::OnCreate() {
    View::OnCreate();
    Instance = this;
    redNoti->SetNotiContext<TowerPassNotifier>();
    LoadingManager::LoadingSceneStart().Add(this, &TowerInfoView::LoadingSceneStart);
    GameDirector::Events().AddEventHandler<&TowerInfoView::Dispatch>(this);
    GameDirector::Events().AddEventHandler<&TowerInfoView::DispatchMissionInfo>(this);
}

void TowerInfoView::OnDestroy() {
    LoadingManager::LoadingSceneStart().Remove(this, &TowerInfoView::LoadingSceneStart);
    GameDirector::Events().RemoveEventHandler<&TowerInfoView::Dispatch>(this);
    GameDirector::Events().RemoveEventHandler<&TowerInfoView::DispatchMissionInfo>(this);
}

void TowerInfoView::OnEnable() {
    GuiManager::instance()->BlockRaycast->Block(kInputPause);
    DSystem::instance()->FocusTowerCoroutine.Stop();  // the guide would point at the tower's icon on the map
}

void TowerInfoView::PreRender() {
    ShowTowerInfo(CurTower());
    SetCurMap(CurTower());
    StartRoutine(MoveContentToTower(CurTower()));
    const bool isPassIntroduced = !TowerPassFlow::FirstShow.Get();
    groupTowerPass->SetActive(isPassIntroduced);
}

void TowerInfoView::OnFrame() {
    if (!IsActive()) return;
    SetPicGunRequired();  // the player may have bought the gun, or changed its skin
    if (FirstShow.Get()) RunTutorial();
}

void TowerInfoView::RunTutorial() {
    QuickTutorial::Push([start = QZ2TutorialNode::On(btnStart->Object())] { return TowerLesson(start); },
                        TutorialPriority::Default, this);
    FirstShow.Set(false);
}

void TowerInfoView::Hide() {
    --*stackPopup;
    View::Hide();
    // The screen also closes when its battle begins, and the battle needs this type.
    DSystem::instance()->SetMissiontype(MissionType::Extreme);
    HideMe();
}

void TowerInfoView::ShowMe() {
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_NONE) game.SetSubMapState(SubMapState::MAP_STATE_BATLE);
    downloadCtrl->Hide();
}

void TowerInfoView::HideMe() {
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_BATLE) game.SetSubMapState(SubMapState::MAP_STATE_NONE);
}

// A battle begins to load.
void TowerInfoView::LoadingSceneStart() {
    if (DSystem::instance()->curSceneID != SceneID::Map) HideMe();
}

// ---- A floor's details

void TowerInfoView::ShowTowerInfo(int towerInfoID) {
    DSystem& game = *DSystem::instance();
    ShowMe();
    CurBattle = Floor(towerInfoID);
    btnStart->SetInteractable(CurBattle && towerInfoID == CurTower());
    if (!CurBattle) return;
    game.SetMissiontype(MissionType::Extreme);
    GetState()->UpdateMissionInfoData(MissionType::Extreme, towerInfoID);
    game.curMissionSelect = kTowerPosition;
    game.curBattleIDSelect = towerInfoID;

    typing.Kill();
    typing = TweenUtil::TweenText(
        *txtArea,
        engine::Format("{0} {1}", engine::ToUpper(DUtil::GetString(SharedText::kFloor)), towerInfoID),
        kTypedPerSecond);
    lbspecialmissiondes->SetTextId(kTowerRuleText);
    SetPicGunRequired();
    SetPowerUI();
    ShowRewards();
    for (const auto& mark : goClaimeds) mark->SetActive(towerInfoID < CurTower());
    CheckIfBattleCDN();
}

// The button also shows for later floors, but only the current floor can be started (see ShowTowerInfo).
void TowerInfoView::ShowStart() {
    btnStart->SetActive(CurBattle && CurBattle->battleInfoID >= CurTower());
    goRecommendAndRewards->SetActive(true);
}

void TowerInfoView::SetTab(Tab tab, bool isSatisfied) {
    const int index = static_cast<int>(tab);
    imgTabTitle[index]->SetActive(isSatisfied);
    imgTabWarning[index]->SetActive(!isSatisfied);
}

void TowerInfoView::SetPowerUI() {
    GunSystem& guns = *GunSystem::instance();
    const double power = guns.GetFirePowerUI();
    const double needed = RequiredPower(*CurBattle, MissionType::Extreme);
    guns.LastPowerMissionNeeded = needed;
    txtPowerPlayer->SetText("<COLOR={0}>{1}</COLOR>", power >= needed ? "Mint" : "Coral",
                            DoubleExtensions::ConvertNumericOutBattleWithOutDot(power));
    txtPowerRequired->SetText(DoubleExtensions::ConvertNumericOutBattleWithOutDot(needed));
    SetTab(Tab::Power, power >= needed);
    _gunPowerNoti->SetActive(guns.HasEnoughMoneyToUpgradeGun() && needed > power && guns.CanUpgradeGun());
}

// The picture is hidden while the player has no gun in his first slot.
void TowerInfoView::SetPicGunRequired() {
    DSystem& game = *DSystem::instance();
    const bool hasGunInFirstSlot = game.GetCurEquipedGun(DataPlayerDefault::Default_SlotEqui1);
    const ItemConfig* gun = hasGunInFirstSlot ? GunOf(CurBattle) : nullptr;
    picGunRecommend->SetActive(gun != nullptr);
    if (!gun) return;
    SetTab(Tab::Gun, game.CheckHaveGun(gun->idItem));
    const SkinData* skins = game.userData->GunSkinData().Find(gun->picName);
    const std::string look = skins && skins->CurrentIndex > 0
                                 ? gun->picName + "_" + std::to_string(skins->CurrentIndex)
                                 : gun->picName;
    if (look == shownGun) return;
    shownGun = look;
    txtGun->SetTextId(gun->idName);
    GUIManager::instance()->LoadSpriteGunOrSkin(*picGunRecommend, look);
}

void TowerInfoView::ShowRewards() {
    txtGoldReward->SetText(DUtil::GetStringFormatNum(CurBattle->paymoney));
    panelGold->SetActive(CurBattle->paymoney > 0);
    txtCashReward->SetText(DUtil::GetStringFormatNum(CurBattle->gamemoney));
    panelCash->SetActive(CurBattle->gamemoney > 0);
    const auto gift = TowerGift::Named(CurBattle->gift);
    panelGift->SetActive(gift.has_value());
    if (!gift) return;
    txtGift->SetText(gift->Title());
    GUIManager::instance()->LoadSpriteGunOrSkin(*imgGift, gift->sprite);
    const SkinForSaleRecord* sale =
        ConfigManager::instance()->configSkinForSale()->GetRecordByPicName(gift->picName, gift->skin);
    // For a skin from the tower, the price in the shop's table is the number of the floor that gives it.
    const bool isFloorInShop = sale && sale->price == CurBattle->battleInfoID;
    if (gift->skin != 0 && !isFloorInShop) engine::log::Error(kWrongTable);
}

// ---- Downloads

// On the first floor of each block of kFloorsInBlock floors, the whole block is downloaded, and the first
// floor of the next block. So the player doesn't wait for a download on every floor.
void TowerInfoView::CheckIfBattleCDN() {
    const int floor = CurBattle->battleInfoID;
    const bool isFirstOfBlock = floor % kFloorsInBlock == 1;
    const MissingBundles missing = GetSceneToDownload(floor, isFirstOfBlock ? kFloorsFetchedAhead : 1);
    if (IsOneOf("WinterTownNight", missing.scenes)) engine::log::Error(kWrongTable);  // no scene of the tower
    if (missing.HaveCome()) return ShowStart();
    btnStart->SetActive(false);
    goRecommendAndRewards->SetActive(false);
    downloadCtrl->CheckDownloadScene(missing.scenes, Screen_TowerInfoView::DescribedType(), missing.zombies,
                                     missing.guns);
}

std::string TowerInfoView::CheckCutSceneBundle(const std::string& bundle) {
    DownloadManager& downloads = *DownloadManager::Instance();
    if (!downloads.IsBundleCachedShort(bundle)) return bundle;
    StartRoutine(downloads.WaitDownload(bundle + ".qzobj"));
    return {};
}

// A download has ended. The event names the screen that began it.
void TowerInfoView::Dispatch(const DownloadSceneActionEvent& event) {
    if (Query::GetString("currentView", event.QueryStr) == Screen_TowerInfoView::DescribedType().name)
        ShowStart();
}

// Another part of the game asks this screen to start the floor, or to begin the download.
void TowerInfoView::DispatchMissionInfo(const MissionInfoActionEvent& event) {
    if (!IsActive()) return;
    if (event.ActionType == MissionInfoViewAction::StartMission) return OnButtonStartClick();
    if (!DownloadSceneUGUICtrl::IsDownloading()) downloadCtrl->OnDownloadClick();
}

// ---- Buttons

void TowerInfoView::OnButtonStartClick() {
    if (!CurBattle || CurBattle->battleInfoID != CurTower()) return;
    SoundManager::instance()->PlayAudio2D(EffectID::N_Fire_Mission);
    if (!DSystem::instance()->CheckHaveGun(CurBattle->suggestGun)) return OfferGun();
    const double power = GunSystem::instance()->GetFirePowerUI();
    const double needed = RequiredPower(*CurBattle, MissionType::Extreme);
    if (power < needed) {
        GetState()->UpdateIncreasePowerData(DUtil::GetString(kNeedsPowerText), power, needed);
        return GUIManager::instance()->ShowView<Popup_IncreasePowerTowerView>();
    }
    *stackPopup = 1;  // the screen opens again after the battle
    DSystem::instance()->SetMissiontype(MissionType::Extreme);
    TowerLoadout::Lend(CurBattle->suggestGun);
    ControlMapHelper::ShowBattleNotification();  // starts the battle
}

void TowerInfoView::OfferGun() {
    const ItemConfig& gun = *GunOf(CurBattle);
    // `card` is the card that the player unlocks with this gun, or null.
    const auto bought = [id = gun.idItem, card = WeaponShopView::CheckUnlockCardMastery(gun.idItem)] {
        if (Instance) Instance->SetPowerUI();
        if (card) return WeaponShopView::ShowCardAfterNotice(card);
        // Opens the popup in which the player puts the gun into a slot.
        GameDirector::Events().HandleEvent(
            GUIActionEvent(UIAction::ChangeEquipment, {engine::Format("changeItemId={0}", id)}));
    };
    GunDeals::OfferGun(
        gun, engine::ToUpper(DUtil::GetString(SharedText::kWarning)), TradeFeature::BuyGun,
        /*alsoGrant=*/{}, bought,
        DUtil::ParseString(kNeedsGunText, engine::ToUpper(DUtil::GetString(gun.idName))) + " !");
}

void TowerInfoView::SetupEquipment() { DSystem::instance()->FixedWrongEquipWeapon(); }

// Opens the shop at the upgrades of the guns. The button `btnUpgrade` calls this.
void TowerInfoView::OnBuyClick() { PopupIncreasePower::GoShopToUpgradeWeapon(); }
void TowerInfoView::OnButtonTowerPass() { GUIManager::instance()->ShowView<Screen_TowerPassView>(); }
void TowerInfoView::OnButtonRewardInfo() { GUIManager::instance()->ShowView<Popup_TowerRewardInfoView>(); }
void TowerInfoView::OnShopClick() { GUIManager::instance()->ShowView<Screen_WeaponShopView>(); }

}  // namespace Orvale
