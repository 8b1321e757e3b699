#include "meta/guns/shop/weapon_shop_view.h"
#include "terms/shared_text.h"

#include "config/tables/guns/config_weapon.h"
#include "engine/data/settings_store.h"
#include "game/game_hub.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "meta/guns/gun_deals.h"
#include "meta/guns/shop/weapon_item_ctrl.h"
#include "meta/guns/shop/weapon_upgrade_effect.h"
#include "shop/shop_button_ctrl.h"
#include "tutorial/tutorial_hand.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_node.h"

namespace Orvale {

namespace {

constexpr auto kFirstShowRankKey = "first_time_show_rank";
constexpr int kHighestLevelText = 101735, kNeedsMoreGunsText = 101736;
constexpr int kLevelText = 102207, kRankLessonText = 102208, kRankText = 102211, kToRankText = 102212,
              kToLevelText = 102213;
constexpr float kToggleSeconds = 0.25f;

// The place of the marker on the toggle between the two pages, in canvas units: at the right for the ranks,
// and at the left for the levels.
engine::Vec2 MarkerPlaceOn(WeaponShopView::Page page) {
    return {page == WeaponShopView::Page::Rank ? 15.0f : -15.0f, 0};
}

}  // namespace

void WeaponShopView::SetupUpgradeButtons(const ItemConfig& gun) {
    using Button = ShopButtonCtrl::Data;
    // Each gun that the player owns allows some more levels. If he has reached the last of them, he needs a
    // new gun.
    const bool canRise = GunSystem::instance()->CanUpgradeGun();
    const bool hasAllGuns = _data.Inventory.size() >= _data.ItemConfigs.size();
    if (canRise)
        _btnUpgrade->Init(Button{.MainText = DUtil::GetString(SharedText::kUpgrade),
                                 .OnClick = [this] { UpgradeEquipment(); },
                                 .Interactable = true}
                              .WithPrice(GunDeals::LevelPrice(gun)));
    else  // the button only shows a text and can't be pressed
        _btnUpgrade->Init(
            {.MainText = DUtil::GetString(hasAllGuns ? kHighestLevelText : kNeedsMoreGunsText)});
    _allGunsLabel->SetActive(canRise && IsOwnedCurItem());
    _gunPowerNoti->SetActive(canRise && IsOwnedCurItem() && GunDeals::CanAffordLevel(gun));

    const Price rankPrice = GunDeals::RankPrice();
    Button rank{.MainText = DUtil::GetString(SharedText::kRankUp),
                .OnClick = [this] { OnClickUpgradeRank(); },
                .Interactable = true};
    rank.WithPrice(rankPrice);
    if (rankPrice.amount <= 0) rank.SubText = DUtil::GetString(SharedText::kFree);
    _btnUpgradeRank->Init(rank);
}

// ---- Upgrading
// A tap on a button only checks the price and starts the effect. The effect at once sends an event, and
// Dispatch answers it with UpgradeThisItemOK or UpgradeRankOK, which take the money.

// CheckOrOpenBank only knows money, so CanAffordLevel has to check the parts that a crossbow needs.
void WeaponShopView::UpgradeEquipment() {
    if (!GunSystem::instance()->CanUpgradeGun() || !GunDeals::LevelPrice(CurWeapon()).CheckOrOpenBank() ||
        !GunDeals::CanAffordLevel(CurWeapon()))
        return;
    QZ2TutorialController::TutorialNodeTypeClick(TutorialNodeType::Upgrade);
    PlayUpgrade(WeaponShopUIAction::WeaponUpgrade);
}

void WeaponShopView::OnClickUpgradeRank() {
    if (GunDeals::CanUpgradeRank() && GunDeals::RankPrice().CheckOrOpenBank())
        PlayUpgrade(WeaponShopUIAction::UpgradeRank);
}

void WeaponShopView::PlayUpgrade(WeaponShopUIAction action) {
    TrackSubAction("UPGRADE");
    _upgradeEffect->StartPlayEffectUpgrade(action);
    for (int i = 0; i < _weaponItems.Count(); ++i) _weaponItems[i].PlayParticleUpgrade(action);
}

// After the purchase, the hand points at the button that leaves the shop if the player has reached his goal.
// If no further level can be bought, the hand disappears.
void WeaponShopView::UpgradeThisItemOK() {
    if (!GunDeals::RaiseLevel(CurWeapon()) || !_tutorialHand) return;
    if (_tutorialHand->ShouldJump()) {
        if (_tutorialHand->IsOn(_btnUpgrade->Object())) HandTargetBack();
    } else if (!GunSystem::instance()->CanUpgradeGun()) {
        _tutorialHand->Object().SetActive(false);
    }
}

void WeaponShopView::UpgradeRankOK() {
    if (GunDeals::RaiseRank() && KeepHand) HandTargetUpgrade();
}

// ---- The two pages

bool WeaponShopView::FirstShow_Rank() { return engine::SettingsStore::GetInt(kFirstShowRankKey, 1) != 0; }
void WeaponShopView::SetFirstShow_Rank(bool isFirst) {
    engine::SettingsStore::SetInt(kFirstShowRankKey, isFirst);
}

// The page with the ranks exists only while CanUpgradeRank is true, which can change whenever the player buys
// something. The shop then turns to the page that fits. Otherwise the page that the player has chosen stays.
// The first time, the page with the levels stays open, and the guide shows how to reach the ranks.
void WeaponShopView::ChooseInfoPage() {
    const bool isRankOpen = GunDeals::CanUpgradeRank();
    const bool hasChanged = wasRankOpen != isRankOpen;
    wasRankOpen = isRankOpen;
    if (!hasChanged) return OnChangeInfo();
    const bool isFirstTime = isRankOpen && FirstShow_Rank();
    InitInfoShow(isRankOpen && !isFirstTime ? Page::Rank : Page::Level);
    if (!isFirstTime) return;
    Trade{}.Make([] {  // free; a Trade saves both changes together
        SetFirstShow_Rank(false);
        GameHub::instance()->userData->SetRankLevel(0);  // the player begins without a rank
    });
    RunTutorial();
}

// Turns to a page without the toggle's animation.
void WeaponShopView::InitInfoShow(Page page) {
    _currentInfo_Show = page;
    engine::Tween::CompleteAllOf(_rectTrans_Btn_Toggle_Level->Object());
    _rectTrans_Btn_Toggle_Level->SetColour(page == Page::Rank ? color_Toggle_Rank : color_Toggle_Level);
    _rectTrans_Btn_Toggle_Level->Box().SetOffset(MarkerPlaceOn(page));
    OnChangeInfo();
}

void WeaponShopView::OnClickToggleLevelRank() {
    if (!canSwitchInfo || !GunDeals::CanUpgradeRank()) return;
    canSwitchInfo = false;
    const Page page = _currentInfo_Show == Page::Rank ? Page::Level : Page::Rank;
    _currentInfo_Show = page;
    engine::Image& marker = *_rectTrans_Btn_Toggle_Level;
    marker.ColourTo(page == Page::Rank ? color_Toggle_Rank : color_Toggle_Level, kToggleSeconds)
        .Ease(engine::Ease::InCubic);
    marker.Box().SlideTo(MarkerPlaceOn(page), kToggleSeconds).OnEnd([this] { canSwitchInfo = true; });
    OnChangeInfo();
}

void WeaponShopView::OnChangeInfo() {
    const bool isRank = _currentInfo_Show == Page::Rank;
    _btnUpgradeRank->Object().SetActive(isRank);
    _btnUpgrade->Object().SetActive(!isRank);
    txt_LevelText->SetTextId(isRank ? kRankText : kLevelText);
    _upgradeProgressTxt->SetText(isRank ? std::to_string(GameHub::instance()->userData->RankLevel())
                                        : GunSystem::instance()->GetGunUpgradeProgress());
    go_ToggleGroup->SetActive(GunDeals::CanUpgradeRank());
    txt_ToggleLevelRank->SetTextId(isRank ? kToLevelText : kToRankText);
}

void WeaponShopView::RunTutorial() { QuickTutorial::Push(RankLesson, TutorialPriority::Default); }

engine::Routine<> WeaponShopView::RankLesson() {
    while (!Instance || !Instance->Object().IsActive()) co_await engine::NextFrame();
    const auto toggle = Instance->btn_ToggleRankLevel->GetOrAdd<QZ2TutorialNode>();
    const auto rankUp = Instance->_btnUpgradeRank->Object().GetOrAdd<QZ2TutorialNode>();
    const std::string message = DUtil::GetString(kRankLessonText);
    co_await QuickTutorial::ShowNPC(message);
    co_await QuickTutorial::ShowNode(toggle, /*onWorldMap=*/false);
    co_await QuickTutorial::ShowNode(rankUp, /*onWorldMap=*/false);
}

}  // namespace Orvale
