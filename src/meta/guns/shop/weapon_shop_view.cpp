#include "meta/guns/shop/weapon_shop_view.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/guns/config_weapon.h"
#include "core/double_extensions.h"
#include "core/event_manager.h"
#include "core/is_one_of.h"
#include "effects/sound_manager.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "guns/gun_system.h"
#include "meta/equipment/gear_info.h"
#include "meta/guns/gun_deals.h"
#include "meta/guns/shop/gun_bars.h"
#include "meta/guns/shop/power_increase_effect.h"
#include "meta/guns/shop/weapon_item_ctrl.h"
#include "meta/guns/shop/weapon_stats_ctrl.h"
#include "meta/guns/shop/weapon_upgrade_effect.h"
#include "meta/guns/shop/weapon_view_bonus_stats.h"
#include "meta/skins/weapon_skin_view.h"
#include "shop/shop_button_ctrl.h"
#include "terms/effect_id.h"
#include "terms/shared_text.h"
#include "tutorial/tutorial_hand.h"
#include "ui/d_message_box.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/host/older_gui_manager.h"  // GuiManager, which shows message boxes; GUIManager shows screens
#include "ui/parts/notification_dot.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/second_click.h"

namespace Orvale {

DESCRIBE(WeaponShopView, skinView, _scrollRect, _weaponItems, redNotiScrollUp, redNotiScrollDown, _gunPicRect,
         _gunPic, gunInfoHolder, _description, _progressDmg, _progressClipSize, _progressRate,
         _progressReload, _buttonHolder, _btnBuyPrimary, _btnBuySecondary, _tipLbl, _tip1, _btnUpgrade,
         _btnUpgradeRank, _upgradeProgressTxt, txtPower, txt_LevelText, _allGunsLabel, _gunPowerNoti,
         go_ToggleGroup, btn_ToggleRankLevel, txt_ToggleLevelRank, _rectTrans_Btn_Toggle_Level,
         color_Toggle_Level, color_Toggle_Rank, powerIncreaseEffect, _upgradeEffect, weaponView_BonusStats,
         topLeftCorner, _powerPanel, notShowClipSizeGuns, OnClickToggleLevelRank, OnButtonShowGunPower)

namespace {

constexpr int kClipText = 101726, kRateText = 101725, kReloadText = 101741;
constexpr int kBuyGunText = 101720, kRaisesCeilingText = 21527, kLevelsPerGunText = 21502,
              kGunInHandText = 101738, kEquipGunText = 101739;
constexpr int kLastListedUnlockLevel = 249;  // guns with a higher `levelUnlock` are not in the list
constexpr int kRowWithTutorial = 1;          // the tutorial for new players has them select the second gun
constexpr float kSwipeWay = 1200;            // canvas units, for each row between the old and the new gun
constexpr float kSwipeSeconds = 0.5f, kListGlideSeconds = 1 / 3.0f;
constexpr int kWithoutSkin = 0;

// Null if the shop isn't open.
engine::Ref<WeaponShopView> ShopOnScreen() {
    const auto screen = Screen_WeaponShopView::Live();
    return screen ? screen->DView().As<WeaponShopView>() : nullptr;
}

}  // namespace

// ---- Coming and going

void WeaponShopView::OnCreate() {
    View::OnCreate();
    Instance = this;
    GameDirector::Events().AddEventHandler<&WeaponShopView::Dispatch>(this);
    weaponView_BonusStats->Hide();
    PlayIntroAnim = [this] { PlayRipple(); };  // OnShowComplete runs this at a new visit
}

void WeaponShopView::OnDestroy() {
    GameDirector::Events().RemoveEventHandler<&WeaponShopView::Dispatch>(this);
}

void WeaponShopView::PreRender() {
    GetState()->UpdateWeaponShopData();
    _data = GetState()->WeaponShopData;
    _selectedIndex = GetItemIndex(_data.SelectedWpId);
    const bool isNewVisit = CanPlayIntroAnim;  // the opening animation only runs at a new visit
    if (isNewVisit)
        wasRankOpen.reset();  // lets ChooseInfoPage choose the page anew
    else  // the player comes back from the bank, or from the screen that presents what he has bought
        skinView->SelectLookBefore();

    std::vector<int> listed;
    for (int i = 0; i < std::ssize(_data.ItemConfigs); ++i)
        if (_data.ItemConfigs[i]->levelUnlock <= kLastListedUnlockLevel) listed.push_back(i);
    _weaponItems.Show(listed, [&](WeaponItemCtrl& cell, int i) { cell.Init(*_data.ItemConfigs[i], i); });
    // QZ2TutorialController runs the tutorial for new players. It points at a row, which must not move.
    _scrollRect->SetEnabled(!QZ2TutorialController::IsRunning());

    ChooseLook();
    skinView->Show();
}

void WeaponShopView::Show() {
    View::Show();
    DSystem& game = *DSystem::instance();
    // Notes which screen lies over the map, unless another screen is open already.
    if (game.subMapState() == SubMapState::MAP_STATE_NONE) game.SetSubMapState(SubMapState::MAP_STATE_SHOP);
    ScrollToSelection();
    const auto dots = _scrollRect->Content().Object().GetAllBelow<NotificationDot>();
    // These two dots show that a gun beyond the upper or lower edge of the list has a dot.
    redNotiScrollUp->SetNotiContext<ScrollNotifier>().Init(dots, {0, 1});
    redNotiScrollDown->SetNotiContext<ScrollNotifier>().Init(dots, {0, -1});
    if (_tutorialHand) _tutorialHand->Object().SetActive(false);
    if (KeepHand)  // the hand waits until the screen has grown to its full size
        engine::Tween::Wait(*this, kSwipeSeconds).OnEnd([this] { HandTargetUpgrade(); });
}

void WeaponShopView::Hide() {
    const bool wasShown = Object().IsActiveSelf();
    swipe.Complete();
    View::Hide();
    if (!wasShown) return;  // the shop was already inactive, because another screen covered it
    skinView->Hide();
    weaponView_BonusStats->Hide();
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_SHOP) game.SetSubMapState(SubMapState::MAP_STATE_NONE);
    game.SaveGame();
    // Tells the tutorial that the shop has closed. -1 stands for no gun.
    QZ2TutorialController::SetTrigger(TutorialTriggerType::GunShop, /*customId=*/-1, /*isOn=*/false);
}

void WeaponShopView::Dispatch(const WeaponShopUIActionEvent& event) {
    if (!IsActive()) return;
    switch (event.ActionType) {
        case WeaponShopUIAction::WeaponClick:
            return SelectRow(Query::GetInt("index", event.QueryStr));
        case WeaponShopUIAction::UpgradeEquipment:
            return UpgradeEquipment();
        case WeaponShopUIAction::WeaponUpgrade:  // both upgrade actions come from WeaponUpgradeEffect
            return UpgradeThisItemOK();
        case WeaponShopUIAction::UpgradeRank:
            return UpgradeRankOK();
        case WeaponShopUIAction::RefreshWeaponInfo:
            return Refresh();
        case WeaponShopUIAction::RefreshWeaponItem:
            return RefreshCells();
        default:
            return;
    }
}

// ---- What is selected

bool WeaponShopView::IsCurrentWeaponEquipped() const {
    for (const auto& [slot, gun] : _data.EquippedItems)
        if (gun == CurWeapon().idItem) return true;
    return false;
}

bool WeaponShopView::IsOwnedCurItem() const {
    return !_data.ItemConfigs.empty() && IsOwnedItem(CurWeapon().idItem);
}

int WeaponShopView::GetItemIndex(int gun) const {
    const auto found = std::ranges::find(_data.ItemConfigs, gun, &ItemConfig::idItem);
    return found == _data.ItemConfigs.end() ? 0 : static_cast<int>(found - _data.ItemConfigs.begin());
}

void WeaponShopView::SelectRow(int index) {
    const bool exists = index >= 0 && index < std::ssize(_data.ItemConfigs);
    if (index == _selectedIndex || !exists || GuiManager::instance()->IsMessageBoxShowing()) return;
    if (index == kRowWithTutorial) QZ2TutorialController::TutorialNodeTypeClick(TutorialNodeType::TabGun2);
    const int rows = index - _selectedIndex;
    _selectedIndex = index;
    AnimSwipeGunPic(rows);
    GetState()->UpdateWeaponShopData(CurWeapon().idItem);
    Refresh();
    ScrollToSelection();
    IgnoreSecondClick();  // the list has scrolled, so a second click would select another gun
}

// If another gun has been selected, selects the skin that this gun wears. Otherwise the selected skin stays.
void WeaponShopView::ChooseLook() {
    const ItemConfig& gun = CurWeapon();
    const bool isSameGun = GetState()->WeaponSkinData.PicName == gun.picName;
    if (isSameGun) return;
    const int skin = IsOwnedCurItem() ? GunSkinManager::GetCurSkinIndex(gun.idItem) : kWithoutSkin;
    GetState()->UpdateWeaponSkinData(gun.picName, skin);
}

void WeaponShopView::SelectGun(const std::string& picName) {
    WeaponSkinView::InitListGunSkins(picName, kWithoutSkin);  // opens the shop, in spite of its name
}

engine::Routine<> WeaponShopView::DoSelectGun(std::string picName) {
    SelectGun(picName);
    do co_await engine::NextFrame();
    while (Instance && (Instance->IsShowAnimPlaying || Instance->swipe.IsRunning()));
}

// ---- Drawing

void WeaponShopView::Render(UIState* state) {
    _data = state->WeaponShopData;
    Refresh();
}

void WeaponShopView::Refresh() {
    const ItemConfig& gun = CurWeapon();
    DSystem& game = *DSystem::instance();
    auto& seenGuns = game.userData->showGunInShop;
    if (!IsOneOf(gun.idItem, seenGuns)) {
        seenGuns.push_back(gun.idItem);
        game.CallCheckPromoNotification();  // nothing listens to this event at present
    }
    ShowGunInfo(gun);
    txtPower->SetText(DoubleExtensions::ConvertNumericOutBattleWithOutDot(PowerIncreaseEffect::ShownPower()));
    powerIncreaseEffect->PlayIncreasePowerEffect();
    RefreshCells();
    SetupBtnForNormalWeapon(gun);
    SetupUpgradeButtons(gun);
    ChooseInfoPage();
    // Tells the tutorial which gun is selected.
    QZ2TutorialController::SetTrigger(TutorialTriggerType::GunShop, gun.idItem, /*isOn=*/true);
    ChooseLook();
    skinView->PreRender();
    OnLookChange();
    if (weaponView_BonusStats->isShowing()) weaponView_BonusStats->SetupInfo();
}

void WeaponShopView::ShowGunInfo(const ItemConfig& gun) {
    _description->SetTextId(gun.idDes);
    GUIManager::instance()->LoadSpriteGunOrSkin(
        *_gunPic, GunSkinManager::GetSpriteName(gun.idItem, GunSkinManager::kWornSkin));
    // Some guns have a panel of their own, which has the name of the gun.
    for (const auto& info : gunInfoHolder->GetAllBelow<GunInfoCtrl>(/*withInactive=*/true)) {
        info->Object().SetActive(info->Name() == gun.picName);
        if (info->Name() == gun.picName) info->ShowInfo();
    }
}

void WeaponShopView::RefreshCells() {
    for (int i = 0; i < _weaponItems.Count(); ++i) _weaponItems[i].Refresh(_selectedIndex);
}

// The buttons of this class sell the gun. Those of WeaponSkinView sell skins, and equip skins and the gun.
void WeaponShopView::OnLookChange() {
    const bool sellsGun = !IsOwnedCurItem() && !skinView->SelectedSkin();
    _buttonHolder->SetActive(sellsGun);
    skinView->ShowButtons(/*shown=*/!sellsGun, /*withEquip=*/IsOwnedCurItem());
    InitCurrentItemStats();
}

void WeaponShopView::InitCurrentItemStats() {
    const ItemConfig& gun = CurWeapon();
    const GunBars bars = GunBars::Of(gun, skinView->SelectedSkin());
    constexpr int kAnyLevel = 0;  // the table has one row for each gun
    const auto* stats =
        ConfigManager::instance()->configUpgradeItem()->GetConfigByIdLevel(gun.idItem, kAnyLevel);
    // The table of guns says how full a bar is. Only the number beside the bar is computed.
    const auto fill = [&](GunAttribute which) { return WeaponStatsCtrl::GetItemStatsData(which, stats); };
    // `value.own` is final, so the bar adds no further share to it.
    const auto show = [&](WeaponStatsCtrl& bar, int name, GunAttribute which, float delay,
                          GunBars::Value value) {
        bar.Init(DUtil::GetString(name), fill(which), delay, value.own, /*buffStatToShow=*/0, value.more);
    };
    // The delays let the bars fill one after another.
    _progressClipSize->Object().SetActive(!IsOneOf(gun.idItem, notShowClipSizeGuns));
    show(*_progressDmg, SharedText::kDamage, GunAttribute::Dmg, 0, bars.damage);
    show(*_progressClipSize, kClipText, GunAttribute::ClipSize, 0.25f, bars.clip);
    show(*_progressRate, kRateText, GunAttribute::Rate, 0.5f, bars.shotsPerMinute);
    _progressReload->InitSeconds(DUtil::GetString(kReloadText), fill(GunAttribute::Reload), 0.75f,
                                 bars.reloadSeconds.Total(), bars.reloadSeconds.more);
}

void WeaponShopView::SetupBtnForNormalWeapon(const ItemConfig& gun) {
    const bool isOwned = IsOwnedCurItem();
    const Price price = GunDeals::BuyPrice(gun);
    const Price unlockPrice = GunDeals::UnlockPrice(gun);
    const bool hasPrice = !isOwned && price.amount > 0;
    const bool hasUnlockPrice = !isOwned && unlockPrice.amount > 0;
    _btnBuyPrimary->Object().SetActive(hasPrice);
    _btnBuySecondary->Object().SetActive(isOwned || hasUnlockPrice);
    _tip1->SetActive(isOwned);
    _tip1->Get<engine::Label>()->SetTextId(kLevelsPerGunText,
                                           GunSystem::instance()->NumberGunUpgradeAvailablePerGun());
    const bool hasTwoButtons = hasPrice && hasUnlockPrice;  // the tip only shows beside a single button
    _tipLbl->SetActive(!isOwned && !hasTwoButtons);
    _tipLbl->SetTextId(kRaisesCeilingText, GunSystem::instance()->GetNextLevelToUpgrade());

    using Button = ShopButtonCtrl::Data;
    const std::string buy = DUtil::GetString(kBuyGunText);
    _btnBuyPrimary->Init(
        Button{.MainText = buy, .OnClick = [this] { OnClickBuyByCash(); }, .Interactable = true}.WithPrice(
            price));
    if (isOwned)  // OnLookChange hides this button, and a button of WeaponSkinView equips the gun instead
        _btnBuySecondary->Init(
            {.MainText = DUtil::GetString(IsCurrentWeaponEquipped() ? kGunInHandText : kEquipGunText),
             .OnClick = [this] { EquipWeapon(); },
             .Interactable = !IsCurrentWeaponEquipped()});
    else
        _btnBuySecondary->Init(
            Button{.MainText = buy, .OnClick = [this] { UnlockClick(); }, .Interactable = true}.WithPrice(
                unlockPrice));
}

void WeaponShopView::OnButtonShowGunPower() {
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
    weaponView_BonusStats->OnClickShowBonusStats();
}

// ---- Motion

// Slides the picture of the new gun in. While the picture moves, the gun's panel and skin are hidden.
void WeaponShopView::AnimSwipeGunPic(int rows) {
    const auto showSwiped = [this](bool isSwiping) {
        _gunPicRect->Object().SetActive(isSwiping);
        gunInfoHolder->SetActive(!isSwiping);
        skinView->ShowPicture(!isSwiping);
    };
    swipe.Kill();
    showSwiped(true);
    _gunPicRect->SetOffset({static_cast<float>(rows) * kSwipeWay, 0});
    swipe = _gunPicRect->SlideTo({}, kSwipeSeconds).Ease(engine::Ease::OutCubic).OnEnd([=] {
        showSwiped(false);
    });
}

// The guns of the list slide in one after another, beginning with the selected gun.
void WeaponShopView::PlayRipple() {
    constexpr float kFirstDelay = 0.25f, kDelayPerRow = 0.1f;  // seconds
    int selected = 0;
    for (int i = 0; i < _weaponItems.Count(); ++i)
        if (_weaponItems[i].GunRecord() == &CurWeapon()) selected = i;
    for (int i = 0; i < _weaponItems.Count(); ++i)
        _weaponItems[i].PlayAppearAnim(kFirstDelay +
                                       kDelayPerRow * static_cast<float>(std::abs(i - selected)));
    AnimSwipeGunPic(-1);  // from the left
}

void WeaponShopView::ScrollToSelection() {
    engine::Canvas::LayoutNow();
    for (int i = 0; i < _weaponItems.Count(); ++i)
        if (_weaponItems[i].GunRecord() == &CurWeapon())
            _scrollRect->ScrollTo(*_weaponItems[i].Get<engine::Box>(), kListGlideSeconds);
}

// ---- The hand

TutorialHand& WeaponShopView::TutorialHand() {
    if (!_tutorialHand) _tutorialHand = Orvale::TutorialHand::Make(Object());
    return *_tutorialHand;
}

void WeaponShopView::HandTargetUpgrade() {
    if (TutorialHand().ShouldJump()) return HandTargetBack();  // the goal is reached
    TutorialHand().PlayAnimY((_currentInfo_Show == Page::Rank ? _btnUpgradeRank : _btnUpgrade)->Object());
}

void WeaponShopView::HandTargetBack() { TutorialHand().PlayAnimY(*topLeftCorner); }

void WeaponShopView::StopLeading() {
    if (Instance) Instance->KeepHand = false;
    if (WeaponSkinView::Instance) WeaponSkinView::Instance->KeepHand = false;
}

// The gun list and the skins have a hand each. SetHandGoal gives them different goals, but here the hand over
// the skins gets the goal of the other hand, too.
void WeaponShopView::LeadToPower(double power) {
    SetHandGoal(power);
    const auto shop = ShopOnScreen();
    if (!shop) return;
    shop->KeepHand = true;
    shop->skinView->KeepHand = true;
    shop->skinView->TutorialHand().JumpEvent = shop->TutorialHand().JumpEvent;
}

// The hand over the gun list points at the button that leaves the shop when the player has this power, or
// when he can pay no further upgrade. The hand over the skins looks only at the power.
void WeaponShopView::SetHandGoal(double power) {
    const auto shop = ShopOnScreen();
    if (!shop) return;
    const auto isStrong = [power] { return power <= PowerIncreaseEffect::ShownPower(); };
    shop->skinView->TutorialHand().JumpEvent = isStrong;
    shop->TutorialHand().JumpEvent = [isStrong] { return isStrong() || !GunDeals::CanPayUpgrade(); };
}

}  // namespace Orvale
