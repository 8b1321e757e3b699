#include "core/is_one_of.h"
#include "meta/guns/shop/weapon_shop_view.h"

#include "config/config_manager.h"
#include "config/tables/cards/config_card.h"
#include "config/tables/guns/config_weapon.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "meta/cards/card_system_controller.h"
#include "meta/guns/gun_deals.h"
#include "meta/skins/weapon_skin_view.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "shop/shop_button_ctrl.h"
#include "terms/gun_mastery.h"
#include "tutorial/hints/tutorial_node.h"
#include "tutorial/tutorial_hand.h"
#include "ui/gui_manager.h"
#include "ui/guide/qz2_tutorial_node.h"
#include "ui/guide/qz2_tutorial_view_new.h"
#include "ui/host/older_gui_manager.h"  // GuiManager; don't confuse it with GUIManager
#include "ui/reward_received_manager.h"

namespace Orvale {

namespace {

constexpr int kBuyQuestion = 3006, kUnlockQuestion = 3008;

// The notice for the new gun begins some frames after the purchase. Until then the gun is in WeaponIds.
engine::Routine<> ShowCardOnceNoticeIsOver(const ConfigCardRecord* card) {
    do co_await engine::NextFrame();
    while (RewardReceivedManager::instance()->IsShowing ||
           !RewardReceivedManager::instance()->WeaponIds.empty());
    GuiManager::instance()->ShowUnlockCardView(*card, /*onNext=*/{});
}

}  // namespace

// ---- Buying

void WeaponShopView::OnClickBuyByCash() {
    // The tutorial hears of the tap, and that a question opens. `customId` is only for the selected gun.
    QZ2TutorialController::TutorialNodeTypeClick(TutorialNodeType::BuyGun);
    QZ2TutorialController::SetTrigger(TutorialTriggerType::ClickBuyGun, /*customId=*/-1, /*isOn=*/true);
    AskToBuy(GunDeals::BuyPrice(CurWeapon()), /*isUnlock=*/false);
}

// The tutorial for new players has them buy a gun for cash. While it shows where to press, this other button
// does nothing.
void WeaponShopView::UnlockClick() {
    const bool isInTutorial = *QZ2TutorialViewNew::nodeShowing;
    if (!isInTutorial) AskToBuy(GunDeals::UnlockPrice(CurWeapon()), /*isUnlock=*/true);
}

// Asks whether the player is sure. With `isUnlock` he pays the second price of the gun, usually in gold.
// Analytics counts such a purchase as another kind, and the gun also enters the list of unlocked guns.
void WeaponShopView::AskToBuy(const Price& price, bool isUnlock) {
    const auto buy = [self = Ref<WeaponShopView>(this), &gun = CurWeapon(), price, isUnlock] {
        if (self) self->BuyThisItemOK(gun, price, isUnlock);
    };
    GunDeals::AskToBuy(isUnlock ? kUnlockQuestion : kBuyQuestion, CurWeapon().idName, price, buy);
}

void WeaponShopView::BuyThisItemOK(const ItemConfig& gun, const Price& price, bool isUnlock) {
    if (!isUnlock) TrackSubAction("BUY");
    const ConfigCardRecord* card = CheckUnlockCardMastery(gun.idItem);
    const auto unlock = [&] {
        if (isUnlock) DSystem::instance()->UnlockItem(gun.idItem);
    };
    const TradeFeature reason = isUnlock ? TradeFeature::UnlockGun : TradeFeature::BuyGun;
    if (!GunDeals::BuyGun(gun, price, reason, unlock)) return;
    if (!isUnlock)
        AppsflyerEventTracking::TrackEventBuyGun(gun.picName, static_cast<float>(price.amount), price.type,
                                                 /*source=*/"WeaponShop", /*pack=*/"None");
    // If a hand has pointed at this purchase, another hand now points at the upgrade.
    if (engine::SceneObject& hand = skinView->TutorialHand().Object(); hand.IsActiveSelf()) {
        hand.SetActive(false);
        HandTargetUpgrade();
    }
    PresentGun(gun, card);
}

void WeaponShopView::PresentGun(const ItemConfig& gun, const ConfigCardRecord* card) {
    RewardReceivedManager::instance()->AddWeapon(gun.picName);
    RewardReceivedManager::instance()->ShowReward();
    ShowCardAfterNotice(card);
}

void WeaponShopView::TrackSubAction(std::string_view subAction) {
    AppsflyerEventTracking::TrackEventLobbyInteract("Shop", AppsflyerEventTracking::LobbyMission(),
                                                    subAction);
}

// ---- Cards that come with a gun

// A mastery card increases the damage of a group of guns. The first gun of the group unlocks the card.
const ConfigCardRecord* WeaponShopView::CheckUnlockCardMastery(int gun) {
    const auto& cards = CardSystemController::Instance();
    if (!cards || !cards->Unlocked || !ConfigManager::instance()->ConfigCard()) return nullptr;
    for (const auto& [id, stat, guns] : kGunMasteries) {
        if (!IsOneOf(GUNID{gun}, guns) || cards->DicActiveCard().contains(id)) continue;
        const ConfigCardRecord* card = ConfigManager::instance()->ConfigCard()->GetConfigById(id);
        // In spite of its name, IsUnlocked returns what is still missing for the card.
        const bool isLocked = card && !cards->IsUnlocked(*card).empty();
        return isLocked ? card : nullptr;
    }
    return nullptr;
}

void WeaponShopView::ShowCardAfterNotice(const ConfigCardRecord* card) {
    if (card) GUIManager::instance()->StartRoutine(ShowCardOnceNoticeIsOver(card));
}

// ---- Equipping

void WeaponShopView::EquipWeapon() {
    if (GunDeals::Equip(CurWeapon().idItem))
        TutorialNode::ForwardClick(_btnBuySecondary->Get<TutorialNode>());  // tells the hint on this button
}

// Puts the gun into the first slot. The stronger one of the two old guns stays, in the second slot. There are
// two other cases: if the second slot is empty, the gun goes there; if the gun was in the second slot, both
// guns change places. The list of guns begins with the weakest.
void WeaponShopView::EquipItem(const ItemConfig& gun) {
    constexpr int kFirst = DataPlayerDefault::Default_SlotEqui1,
                  kSecond = DataPlayerDefault::Default_SlotEqui2;
    DSystem& game = *DSystem::instance();
    const int* first = game.userData->EquipedItems().Find(kFirst);
    const int* second = game.userData->EquipedItems().Find(kSecond);
    const auto isPossible = [&] { return game.CheckHaveGun(gun.idItem) && (!first || *first != gun.idItem); };
    Trade{.allowed = isPossible}.Make([&] {
        if (!second) return game.EquipedItems(kSecond, gun.idItem);  // puts the gun into the slot
        // Whether the player keeps the gun of the first slot, which then moves to the second slot.
        const bool staysFirst =
            first && (*second == gun.idItem || GetItemIndex(*first) >= GetItemIndex(*second));
        if (staysFirst) game.EquipedItems(kSecond, *first);
        game.EquipedItems(kFirst, gun.idItem);
    });
}

}  // namespace Orvale
