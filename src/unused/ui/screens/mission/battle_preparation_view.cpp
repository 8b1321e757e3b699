/*
 * Runs the screen where the player checks guns, armour, drone and boosts before a battle.
 * PreRender is the way in: it takes the state's data, runs Init the first time only and lets
 * ShowMe draw everything. After that, change events from DSystem redraw single parts, and other
 * code reaches the screen through BattlePreparationUIActionEvent, which Dispatch turns into calls.
 * The handlers that lead onward set goForward, and Hide reads it to tell leaving for good from
 * going on.
 */
#include "unused/ui/screens/mission/battle_preparation_view.h"

#include "config/config_manager.h"
#include "config/tables/gear/config_player_armor.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/shop/config_basic_game_pack.h"
#include "core/event_manager.h"
#include "core/is_one_of.h"
#include "engine/ui/motion.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/helpers/game_text.h"
#include "game/helpers/scene_tools.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "loading/download_manager.h"
#include "loading/loading_manager.h"
#include "meta/quests/daily_quest_manager.h"
#include "terms/quest_type.h"
#include "tutorial/d_tutorial_manager.h"
#include "tutorial/hints/tutorial_node.h"
#include "ui/actions/gear_actions.h"
#include "ui/actions/gui_action_event.h"
#include "ui/d_message_box.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/hint_arrow.h"
#include "ui/screens/map/control_map_helper.h"
#include "unused/liveops/boss_challenge_event_v2.h"
#include "unused/shop/drone_sale_mng.h"

namespace Orvale {

DESCRIBE(BattlePreparationView, playBtn, showMapBtn, battlePrepareWeapon1Ctrl, battlePrepareWeapon2Ctrl,
         goArmorLock, numlbArmorLevel, numlbArmorHP, btnArmorRepair, lbUnlockAmmor, lbUpgradeAmmorPrice,
         lbRepairAmmorPrice, iconMoneyUpgrade, spIconArmor, promoUpgrade, lbUnlockDrone, droneInfoCtrl,
         droneBlurObj, droneNotificationIcon, gloveInfoCtrl, playerNameUI, newChallengeModeComp,
         challengeCashChange, battleWarning, hintDialog, hintContentNormal, hintContentP2P, fightLb,
         lbNameBoost, lbDetailBoost, arrIBoostCtrl, arrEBoostCtrl, expCapsuleBoostCtrl, boostGroup1Obj,
         boostGroup2, BBHintChild1, BBHintChild2, BBBtn, droneBtn, OnPlayClick, OnShowMap, OnHandClick,
         OnDroneClick, OnAvatarClick, OnChangeGunClick, OnChangeGun1Click, OnChangeGun2Click,
         OnSwitchGunClick, OnUpgradeClick, OnRepairClick, OnClickLockGun, OnHintClick, OnCloseHintBB1,
         OnCloseHintBB2, OnClosePlayerNameHint, OnBuyGreClick, OnBuyAidClick, OnBtnBoost)
DESCRIBE(BattlePreparationView::BoostUICtrl, inventoryBoost, equippedBoost)

namespace {

constexpr int kGearIsComingText = 8324, kFightForTicketsText = 8051, kLockedInText = 5732,
              kChallengeModeText = 5730;
constexpr int kArmorLevelToPromote = 10, kSessionsOfDroneNotice = 3;

bool IsOldRaid() { return DSystem::instance()->missiontype() == MissionType::RaidBoss; }

}  // namespace

// ---- Coming and going

void BattlePreparationView::OnCreate() {
    View::OnCreate();
    // Paired with the removal in OnDestroy, so no event reaches a destroyed screen through this
    // handler.
    GameDirector::Events().AddEventHandler<&BattlePreparationView::Dispatch>(this);
    playBtn->SetClick([this] { OnPlayClick(); });
    showMapBtn->SetClick([this] { OnShowMap(); });
    droneBtn->SetClick([this] { OnDroneClick(); });
    btnArmorRepair->SetClick([this] { OnRepairClick(); });
}

void BattlePreparationView::OnDestroy() {
    GameDirector::Events().RemoveEventHandler<&BattlePreparationView::Dispatch>(this);
}

void BattlePreparationView::OnEnable() {
    // Before the first PreRender the challenge part has not been set up, so there is nothing to
    // switch.
    if (isInit)
        DSystem::instance()->MissionTypeChallangeMode() ? newChallengeModeComp->ShowDeactiveText()
                                                        : newChallengeModeComp->Hide();
}

// Runs once in the life of the screen. A second run would add the change handlers again.
void BattlePreparationView::Init() {
    DSystem& game = *DSystem::instance();
    for (DSystem::Change* change : {&game.EquipedItemsChange, &game.AmmoChange, &game.InventoryChange})
        change->Add(this, &BattlePreparationView::OnEquipItemChange);
    game.ArmorItemChange.Add(this, &BattlePreparationView::ArmorItemChange);
    LoadingManager::LoadingSceneStart().Add(this, &BattlePreparationView::OnLoadingSceneStart);
    for (const auto& cell : arrIBoostCtrl) cell->Init(*this);
    for (const auto& cell : arrEBoostCtrl) cell->Init(*this);
    constexpr int kPlayHint = 23;
    // OnPlayClick passes the click on to this node itself, after its own checks have let the
    // player through.
    TutorialNode::AddTo(playBtn->Object(), kPlayHint)->isToldOfClicks = true;
    newChallengeModeComp->onCashChange = [this](int oldCash, int newCash) {
        challengeCashChange->Show(oldCash, newCash);
    };
}

void BattlePreparationView::PreRender() {
    // Each showing starts as not going forward, so a Hide without a further choice gives unused
    // boosts back.
    goForward = false;
    DSystem::instance()->SetSubMapState(SubMapState::MAP_STATE_BATLE);
    data = GetState()->BattlePreparationData;
    newChallengeModeComp->Setup();
    // The exchange returns the old value, so Init runs at the first showing and isInit is true
    // from then on.
    if (!std::exchange(isInit, true)) Init();
    ShowMe();
}

void BattlePreparationView::Hide() {
    // The promotion picture fades in an endless loop, which would otherwise go on behind the
    // hidden screen.
    engine::Tween::KillAllOf(*promoUpgrade);
    // Going on to a battle or to the gloves keeps the chosen boosts. Only going back restores them
    // and refreshes the old raid screen.
    if (!goForward) {
        DSystem::CheckReStoreBoostIfUnused();
        if (IsOldRaid()) GuiManager::instance()->RaidbossBoss_Refresh();
    }
    View::Hide();
}

void BattlePreparationView::OnLoadingSceneStart() {
    // This is View::Hide and not the Hide above, so it restores no boosts. The same holds for the
    // Close action in Dispatch.
    if (DSystem::instance()->curSceneID != SceneID::Map) View::Hide();
}

void BattlePreparationView::Dispatch(const BattlePreparationUIActionEvent& event) {
    using Action = BattlePreparationUIAction;
    switch (event.ActionType) {
        case Action::RefreshShow:
            return RefreshShow();
        case Action::Close:
            return View::Hide();
        case Action::EnterBattle:
            return EnterBattle();
        case Action::RaibossCheck:
            // The default boosts are settled before either start. RaibossCheck goes through
            // OnShowMap and so needs a ticket, while P2PBattle below goes to OnP2PStart without
            // asking for one.
            return CheckDefaultBoosts(), OnShowMap();
        case Action::P2PBattle:
            return CheckDefaultBoosts(), OnP2PStart();
        case Action::RemoveDroneNotice:
            return droneNotificationIcon->SetActive(false);
        case Action::UpdateRBTicket:
            return UpdateRaidbossTicket();
        case Action::OnPlayClick:
            return OnPlayClick();
        case Action::UpdateDroneUI:
            return UpdateDroneUI();
        case Action::CheckPlayerName:
            return playerNameUI->Init();
        default:
            return;
    }
}

// ---- Drawing

void BattlePreparationView::ShowMe() {
    gloveInfoCtrl->HideError();
    droneInfoCtrl->HideError();
    RefreshShow();
    battleWarning->Hide();
    challengeCashChange->Hide();
    hintDialog->SetActive(false);
    lbNameBoost->SetText("Choose your boost(s)");
    lbDetailBoost->SetText("");
    ShowEff();
    // Exactly one of the two buttons shows: showMapBtn for an old raid, playBtn for all else.
    playBtn->SetActive(!IsOldRaid());
    showMapBtn->SetActive(IsOldRaid());
    ShowDroneHint();
    HideLockGun();
    boostGroup1Obj->SetActive(true);
    constexpr std::size_t kCellThatAlwaysShows = 5;
    // The size is checked because the cell meant is the sixth, and a layout with fewer cells has
    // none to show.
    if (arrIBoostCtrl.size() > kCellThatAlwaysShows)
        arrIBoostCtrl[kCellThatAlwaysShows]->Object().SetActive(true);
    expCapsuleBoostCtrl->Setup(false, *this);
    for (const auto& group : boostGroup2) group->SetOffset({110, 0});
    hintContentNormal->SetActive(true);
    hintContentP2P->SetActive(false);
    // All that follows is for an old raid only: the tickets and the player's name.
    if (!IsOldRaid()) return playerNameUI->Hide();
    DUtil::CheckRaidbossPlayCount();
    UpdateRaidbossTicket();
    playerNameUI->Show();
    playerNameUI->ShowPlayerNameHint();
}

// The hint is given once per user, remembered in listHintTriggered. It is written there only when
// ShowHint reports success, so a hint that could not be shown gets another chance at the next
// showing.
void BattlePreparationView::ShowDroneHint() {
    constexpr int kDroneHint = 7, kGap = 50;
    auto& shown = DSystem::instance()->userData->listHintTriggered;
    if (IsOneOf(kDroneHint, shown) || !DroneSaleMng::IsUnlock()) return;
    if (GUIManager::instance()->hintArrow()->ShowHint(droneBtn->Box(), HintArrow::Side::Left, kGap))
        shown.push_back(kDroneHint);
}

void BattlePreparationView::ShowEff() {
    for (const auto& motion : Object().GetAllBelow<engine::Motion>()) motion->Restart();
}

void BattlePreparationView::RefreshShow() {
    lbUnlockAmmor->SetText("Unlock at Rank {0}", DataPlayerDefault::Default_LevelGetArmor);
    lbUnlockDrone->SetText("Unlock at Mission {0}", DataPlayerDefault::Default_MissionGetDrone);
    CheckDefaultBoosts();
    OnEquipItemChange();
    ArmorItemChange();
    UpdateDroneUI();
}

void BattlePreparationView::OnEquipItemChange() {
    const DSystem& game = *DSystem::instance();
    // Outside the map scene the change events leave the gun cells as they are.
    if (game.curSceneID != SceneID::Map) return;
    battlePrepareWeapon1Ctrl->Setup(game.GetCurEquipedGun(DataPlayerDefault::Default_SlotEqui1));
    battlePrepareWeapon2Ctrl->Setup(game.GetCurEquipedGun(DataPlayerDefault::Default_SlotEqui2));
}

void BattlePreparationView::HideLockGun() {
    battlePrepareWeapon1Ctrl->ShowLockGun(false);
    battlePrepareWeapon2Ctrl->ShowLockGun(false);
}

// Redraws the armour from the user data. Without an owned current armour the lock shows, level and
// health read 0, and the function returns before it touches the icons and colours, which keep
// their last look.
void BattlePreparationView::ArmorItemChange() {
    DSystem& game = *DSystem::instance();
    const InfoArmor* armor = game.userData->armor.Find(game.userData->curArmor);
    const auto* row = armor ? ConfigManager::instance()->configPlayerArmor()->GetConfigPlayerRecordByID(
                                  game.userData->curArmor)
                            : nullptr;
    goArmorLock->SetActive(!armor);
    // Repair is open only while something is missing: with a total of 100 for the level, 80 left
    // enables the button and 100 disables it.
    btnArmorRepair->SetInteractable(row && armor->durability < row->GetTotalArmor(armor->level));
    // Filled by the price call below and read further down to choose between the money and the
    // gold icon, so that call has to come first.
    int priceType = 0;
    lbUpgradeAmmorPrice->SetText(game.GetCurArmorPriceUpgrade(priceType));
    lbRepairAmmorPrice->SetText(game.GetCurArmorPriceRepair());
    // This runs at each armour change, so the old endless fade is ended before another can start.
    engine::Tween::KillAllOf(*promoUpgrade);
    // Only at this very level: armour at level 9 or 11 shows no promotion.
    promoUpgrade->SetActive(armor && armor->level == kArmorLevelToPromote);
    numlbArmorLevel->SetText(armor ? engine::Format("LV.{0}", armor->level) : "0");
    if (!armor) return numlbArmorHP->SetText("0");

    std::string health;
    // The call also fills health, which is shown below. The shift drops the lowest of the four
    // colour bytes, so 0x11223344 becomes 0x112233. The unsigned cast comes first so that the
    // shift brings in zeros and not copies of the sign bit.
    const auto colour = engine::Colour::Hex(static_cast<std::uint32_t>(game.GetColorArmor(health)) >> 8);
    iconMoneyUpgrade->SetPicture(GUIManager::instance()->GetSpriteRGBA(
        PriceType{priceType} == PriceType::PriceTypeGame ? "Icon_Money0" : "Icon_Gold0"));
    spIconArmor->SetColour(colour);
    numlbArmorHP->SetText(health);
    numlbArmorHP->SetColour(colour.WithAlpha(200 / 255.0f));
    // Begins at nothing, so the fade swings between 0 and 1, taking 0.8 seconds each way.
    promoUpgrade->SetAlpha(0);
    if (armor->level == kArmorLevelToPromote)
        promoUpgrade->FadeTo(1, 0.8f).Ease(engine::Ease::Linear).Loops(-1, engine::Tween::Loop::BackAndForth);
}

void BattlePreparationView::UpdateDroneUI() {
    const auto& user = *DSystem::instance()->userData;
    // Reset before Show is called, since its callback sets the flag to true and a reset afterwards
    // could wipe that out.
    droneReady = false;
    // The notice shows up to and including the third drone session, and after that only while a
    // new drone is announced.
    droneNotificationIcon->SetActive(user.currentDroneSession <= kSessionsOfDroneNotice ||
                                     user.notiNewDroneOwned);
    droneBlurObj->SetActive(data.equippedDrone < 0);
    droneInfoCtrl->Show(data.equippedDrone, [] { droneReady = true; });
}

void BattlePreparationView::CheckDroneUI() {
    // Goes through the event, so it is Dispatch that calls UpdateDroneUI on the screen.
    GameDirector::Events().HandleEvent(
        BattlePreparationUIActionEvent(BattlePreparationUIAction::UpdateDroneUI));
}

bool BattlePreparationView::IsDroneReady() {
    // Having no drone, stored as -1, counts as ready, so a player without one is not held back.
    return DSystem::instance()->userData->equippedDrone == -1 || *droneReady;
}

void BattlePreparationView::UpdateRaidbossTicket() {
    fightLb->SetTextId(kFightForTicketsText, DSystem::instance()->userData->GetTotalRaidbossTicket());
}

// ---- Into the battle

void BattlePreparationView::OnPlayClick() {
    DSystem& game = *DSystem::instance();
    // Old raids and P2P skip these checks. Elsewhere both gun icons and the drone have to be
    // ready, and a bundle that IsDownloadBundle reports stops the click with a warning. Each
    // refusal returns before the tutorial node hears of the click.
    if (!IsOldRaid() && game.missiontype() != MissionType::P2P) {
        if (!battlePrepareWeapon1Ctrl->IsGunIconAvailable() ||
            !battlePrepareWeapon2Ctrl->IsGunIconAvailable() || !IsDroneReady())
            return DMessageBox::instance()->ShowNotice("Notice", DUtil::GetString(kGearIsComingText));
        if (DownloadManager::Instance()->IsDownloadBundle(game.GetUrlEventBundle()))
            return battleWarning->ShowWarningDownload();
    }
    TutorialNode::ForwardClick(playBtn->Get<TutorialNode>());
    if (*DTutorialManager::isTutorialPlay) DTutorialManager::isSlowMotion = false;
    if (game.IsFreeUser()) game.HideGamePausedBox();
    EnterBattle();
}

void BattlePreparationView::EnterBattle() {
    DSystem& game = *DSystem::instance();
    // Set before anything below can hide the screen, so that Hide does not take back the boosts
    // chosen for this battle.
    goForward = true;
    GameDirector::Events().HandleEvent(EndlessViewActionEvent(EnlessViewAction::KeepMissionType));
    if (*BossChallengeEventV2::isShowing) GuiManager::instance()->ResetHistory();
    ControlMapHelper::ShowBattleNotification();
    const UpgradeWeaponRecord *first = game.GetCurEquipedGun(0), *second = game.GetCurEquipedGun(1);
    // The two quests count only with both slots filled. The bullet quest counts once, even if both
    // guns meet its condition.
    if (first && second) {
        if (game.HaveEquipGun(*DailyQuestManager::SuggestGunID))
            game.dailyQuestManager->Counter(DailyQuestType::Recommend);
        if (game.GetCurBulletGun(first->idItem) == 1 || game.GetCurBulletGun(second->idItem) == 1)
            game.dailyQuestManager->Counter(DailyQuestType::EnterBattleWithSomeBullets);
    }
    // Cleared after the quests were counted, so the flag starts afresh for the next battle.
    DailyQuestManager::BuyBullet = false;
    game.isHoldPauseButton = false;
}

void BattlePreparationView::OnShowMap() {
    // With no ticket left the press does nothing.
    if (DSystem::instance()->userData->GetTotalRaidbossTicket() > 0) OnP2PStart();
}

void BattlePreparationView::OnP2PStart() {
    // A name that fails the check keeps the player here, with goForward unchanged.
    if (!playerNameUI->CheckName()) return;
    goForward = true;
    ControlMapHelper::Battle(0);
}

// ---- The other buttons

void BattlePreparationView::OnHandClick() {
    goForward = true;
    GameDirector::Events().HandleEvent(GlovesUIActionEvent(GlovesUIAction::ResetGloveIndex));
    GameDirector::Events().HandleEvent(GUIActionEvent(UIAction::OpenGloveView));
}

void BattlePreparationView::OnAvatarClick() {
    PlayBtnSound();
    goForward = true;
}

void BattlePreparationView::OnChangeGunClick() { GuiManager::instance()->ShowWeaponShop(); }

void BattlePreparationView::ChangeGun(int slot) {
    const int* gun = DSystem::instance()->userData->EquipedItems().Find(slot);
    // An empty slot opens the shop with -1 in place of a gun id.
    GuiManager::instance()->ShowWeaponShop(gun ? *gun : -1, false);
}

void BattlePreparationView::OnSwitchGunClick() {
    DSystem& game = *DSystem::instance();
    // The token follows its gun to the other slot: 0 becomes 1 and 1 becomes 0. A negative index
    // means no slot and stays as it is.
    if (game.GunTokenSlotIndex >= 0) game.GunTokenSlotIndex = 1 - game.GunTokenSlotIndex;
    Trade{}.Make([&] { game.SwitchItemsEquiped(); });
}

void BattlePreparationView::OnUpgradeClick() { DSystem::instance()->UpgradeCurrentArmor(); }
void BattlePreparationView::OnRepairClick() { DSystem::RepairCurrentArmor(); }

void BattlePreparationView::OnClickLockGun() {
    DMessageBox::Tell(DUtil::ParseString(kLockedInText, DUtil::GetString(kChallengeModeText)));
}

void BattlePreparationView::OnClosePlayerNameHint() {
    playerNameUI->FocusInput();
    playerNameUI->ClosePlayerNameHint();
}

// ---- Boosts

int BattlePreparationView::GetIdItemByBoostID(BoostItems boost) {
    // Indexed by the value of the boost, so the order here has to match the enum: value 4 gives
    // item 14 and value 8 gives item 15. The 0 at value 5 means no item, the same answer as for a
    // value outside the table.
    constexpr int kPackItems[] = {10, 11, 12, 13, 14, 0, 16, 17, 15};
    const int kind = static_cast<int>(boost);
    return kind >= 0 && kind < std::ssize(kPackItems) ? kPackItems[kind] : 0;
}

// Takes the name from the first pack that holds the boost's item. A boost without an item or a
// pack gets an empty name.
std::string BattlePreparationView::GetNameByBoostID(BoostItems boost) {
    const int item = GetIdItemByBoostID(boost);
    const PackConfig* pack = item ? ConfigManager::instance()->configBasicGamePack()->FindFirst(
                                        [&](const PackConfig& row) { return row.typeA == item; })
                                  : nullptr;
    return pack ? DUtil::GetString(pack->idText) : "";
}

void BattlePreparationView::BoostUICtrl::Setup(bool isOn, BattlePreparationView& screen) {
    inventoryBoost->Object().SetActive(isOn);
    equippedBoost->Object().SetActive(isOn);
    // Switched off, the pair is only hidden and keeps its contents. Switched on, it always starts
    // with nothing equipped.
    if (!isOn) return;
    inventoryBoost->Init(screen);
    inventoryBoost->ResetBoost();
    equippedBoost->Init(screen);
    UpdateEquip(BoostItems::None);
}

void BattlePreparationView::BoostUICtrl::UpdateEquip(BoostItems boost) {
    equippedBoost->boostItem = boost;
    inventoryBoost->ResetBoost();
    equippedBoost->ResetBoost();
}

void BattlePreparationView::CheckDefaultBoosts() {
    for (const auto& cell : arrIBoostCtrl) cell->CheckIfUsedAsDefault();
}

// Empties all the equipped cells that hold this boost and leaves the inventory cells alone.
void BattlePreparationView::UnHighlightBoost(BoostItems boost) {
    for (const auto& cell : arrEBoostCtrl) {
        if (cell->boostItem != boost) continue;
        cell->boostItem = BoostItems::None;
        cell->ResetBoost();
    }
}

// Cells pair up by index: an equipped cell is offered only if it is empty and the inventory cell
// with the same index holds the boost. Null means either that no such cell exists or that the
// boost is already equipped somewhere.
EquippedBoostCtrl* BattlePreparationView::GetCellCanEquipBoost(BoostItems boost) const {
    EquippedBoostCtrl* free = nullptr;
    // Running from the end leaves the lowest fitting index in free. The loop does not stop at a
    // fit, because a cell further down may already hold the boost, and then the answer is null.
    for (std::size_t i = arrEBoostCtrl.size(); i-- > 0;) {
        if (arrEBoostCtrl[i]->boostItem == boost) return nullptr;
        if (arrEBoostCtrl[i]->boostItem == BoostItems::None && arrIBoostCtrl.at(i)->boostItem == boost)
            free = arrEBoostCtrl[i].Get();
    }
    return free;
}

// The hint has two pages, and closing the first opens the second.
void BattlePreparationView::OnCloseHintBB1() {
    BBHintChild1->SetActive(false);
    BBHintChild2->SetActive(true);
}

void BattlePreparationView::Reset() {
    BBHintChild1->SetActive(false);
    BBHintChild2->SetActive(false);
    BBBtn->Object().SetActive(false);
}

void BattlePreparationView::Reposition(bool hasChallenge) {
    const engine::Vec2 place{hasChallenge ? -638.6f : -365, 29};
    BBBtn->SetOffset(place);
    // The first hint page carries its own copy of the button, which has to move along to stay in
    // the same place as the real one.
    if (const auto copy = BBHintChild1->Find<engine::Box>("BtnBoostBonus")) copy->SetOffset(place);
}

}  // namespace Orvale
