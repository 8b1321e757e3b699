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
#include "ui/host/older_gui_manager.h"
#include "ui/reward_received_manager.h"

namespace Orvale {

namespace {

constexpr int kBuyQuestion = 3006, kUnlockQuestion = 3008;

engine::Routine<> ShowCardOnceNoticeIsOver(const ConfigCardRecord* card) {
    do co_await engine::NextFrame();
    while (RewardReceivedManager::instance()->IsShowing ||
           !RewardReceivedManager::instance()->WeaponIds.empty());
    GuiManager::instance()->ShowUnlockCardView(*card, {});
}

}  // namespace

// ---- Buying

void WeaponShopView::OnClickBuyByCash() {
    QZ2TutorialController::TutorialNodeTypeClick(TutorialNodeType::BuyGun);
    QZ2TutorialController::SetTrigger(TutorialTriggerType::ClickBuyGun, -1, true);
    AskToBuy(GunDeals::BuyPrice(CurWeapon()), false);
}

void WeaponShopView::UnlockClick() {
    if (!*QZ2TutorialViewNew::nodeShowing) AskToBuy(GunDeals::UnlockPrice(CurWeapon()), true);
}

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
    if (!GunDeals::BuyGun(gun, price, isUnlock ? TradeFeature::UnlockGun : TradeFeature::BuyGun, unlock))
        return;
    if (!isUnlock)
        AppsflyerEventTracking::TrackEventBuyGun(gun.picName, static_cast<float>(price.amount), price.type,
                                                 "WeaponShop", "None");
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

const ConfigCardRecord* WeaponShopView::CheckUnlockCardMastery(int gun) {
    const auto& cards = CardSystemController::Instance();
    if (!cards || !cards->Unlocked || !ConfigManager::instance()->ConfigCard()) return nullptr;
    for (const auto& [id, stat, guns] : kGunMasteries) {
        if (!IsOneOf(GUNID{gun}, guns) || cards->DicActiveCard().contains(id)) continue;
        const ConfigCardRecord* card = ConfigManager::instance()->ConfigCard()->GetConfigById(id);
        return card && !cards->IsUnlocked(*card).empty() ? card : nullptr;
    }
    return nullptr;
}

void WeaponShopView::ShowCardAfterNotice(const ConfigCardRecord* card) {
    if (card) GUIManager::instance()->StartRoutine(ShowCardOnceNoticeIsOver(card));
}

// ---- Equipping

void WeaponShopView::EquipWeapon() {
    if (GunDeals::Equip(CurWeapon().idItem))
        TutorialNode::ForwardClick(_btnBuySecondary->Get<TutorialNode>());
}

// Of the two old guns the stronger one stays.
void WeaponShopView::EquipItem(const ItemConfig& gun) {
    constexpr int kFirst = DataPlayerDefault::Default_SlotEqui1,
                  kSecond = DataPlayerDefault::Default_SlotEqui2;
    DSystem& game = *DSystem::instance();
    const int *first = game.userData->EquipedItems().Find(kFirst),
              *second = game.userData->EquipedItems().Find(kSecond);
    Trade{.allowed = [&] { return game.CheckHaveGun(gun.idItem) && (!first || *first != gun.idItem); }}.Make(
        [&] {
            if (!second) return game.EquipedItems(kSecond, gun.idItem);
            if (first && (*second == gun.idItem || GetItemIndex(*first) >= GetItemIndex(*second)))
                game.EquipedItems(kSecond, *first);
            game.EquipedItems(kFirst, gun.idItem);
        });
}

}  // namespace Orvale
