// The buttons of WeaponSkinView: how the player gets the selected skin, and wears it.
#include "meta/skins/weapon_skin_view.h"
#include "terms/shared_text.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/helpers/d_define.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "meta/guns/gun_deals.h"
#include "meta/guns/gun_notifiers.h"
#include "meta/guns/shop/weapon_shop_view.h"
#include "meta/skins/skin_sources.h"
#include "shop/promotions/promotion_system.h"
#include "tutorial/tutorial_hand.h"
#include "ui/d_message_box.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/parts/notification_dot.h"
#include "ui/reward_received_manager.h"

namespace Orvale {

namespace {

constexpr int kGunEquippedText = 101743, kEquipTheGunText = 101744, kWornText = 101745, kWearText = 101746,
              kBuySkinText = 101747, kClaimSkinText = 101751, kClaimFloorText = 102362,
              kComingSoonText = 101750, kBuyGunFirstText = 5589;

}  // namespace

// What the main button (`_btnBuyPrimary`) does for the selected look:
// - The player lacks the gun: offers the gun.
// - He has the look (a skin with all of its parts): puts it on the gun.
// - The skin is not available yet: "coming soon".
// - Otherwise: see ButtonForSale.
// A second button puts the gun into a slot.
void WeaponSkinView::SetupPrimaryButtonStatus() {
    const DSystem& game = *DSystem::instance();
    const ItemConfig& gun = *_gunConfigs;
    const int skin = SelectedSkinId();
    SkinForSaleRecord* sale =
        skin ? ConfigManager::instance()->configSkinForSale()->GetRecordByPicName(gun.picName, skin)
             : nullptr;

    const bool isInSlot = game.HaveEquipGun(gun.idItem);
    _btnEquipGun->Init({.Background = "btn_blue",
                        .MainText = DUtil::GetString(isInSlot ? kGunEquippedText : kEquipTheGunText),
                        .OnClick = [] { WeaponShopView::Instance->EquipWeapon(); },
                        .Interactable = !isInSlot});

    ShopButtonCtrl::Data primary{.Background = "btn_blue"};
    std::string hintText;
    bool waitsForClaim = false;
    if (!game.CheckHaveGun(gun.idItem)) {
        // The button shows a lock, but the player can press it to buy the gun.
        primary = {.Background = "btn_green",
                   .LockText = DUtil::GetString(kBuyGunFirstText),
                   .OnClick = [this] { BuyGunToUnlockSkin(); },
                   .IsLock = true,
                   .Interactable = true,
                   .UseLockCover = false};
        if (sale && !game.HaveSkin(gun.picName, skin)) hintText = SkinSources::HintFor(*sale);
    } else if (skin == 0 || game.HaveSkin(gun.picName, skin)) {
        primary.Interactable = GunSkinManager::GetCurSkinIndex(gun.idItem) != skin;
        primary.MainText = DUtil::GetString(primary.Interactable ? kWearText : kWornText);
        primary.OnClick = [this] { EquipSkin(); };
    } else if (!sale || sale->SellStatus() != GunSkinSaleStatus::Available) {
        primary.MainText = DUtil::GetString(kComingSoonText);
    } else {
        primary = ButtonForSale(*sale);
        hintText = SkinSources::HintFor(*sale);
        waitsForClaim = FreeSkinNotifier::IsWaitingForClaim(sale);
    }
    _btnBuyPrimary->Init(primary);
    hint->Object().Parent()->SetActive(!hintText.empty());
    hint->SetText(hintText);
    notiDot->Object().SetActive(waitsForClaim);
    notiDot->SetNotiContext<DefaultNotifier>();  // shows whenever its object is active
}

// The button leads to the screen where the player can get the skin, or claims a skin that he has earned, or
// sells the skin.
ShopButtonCtrl::Data WeaponSkinView::ButtonForSale(SkinForSaleRecord& sale) {
    ShopButtonCtrl::Data button{
        .Background = "btn_green", .OnClick = [this, &sale] { BuySkin(sale); }, .Interactable = true};
    if (const auto way = SkinSources::WayTo(sale)) {
        button.MainText = DUtil::GetString(way->text);
        button.Interactable = way->isOpen;
        button.OnClick = way->go;
    } else if (GunDeals::IsForEarning(sale)) {
        button.MainText = DUtil::GetString(
            PriceType{sale.pricetype} == PriceType::UnlockAtTower ? kClaimFloorText : kClaimSkinText);
        button.Interactable = GunDeals::MissingFor(sale) <= 0;
    } else {
        button.MainText = DUtil::GetString(kBuySkinText);
        button.WithPrice(GunDeals::SkinPrice(sale));
    }
    return button;
}

// ---- Getting a skin

// `sale` is the row for which the button was drawn. The player may select another skin before he answers
// whether he is sure.
void WeaponSkinView::BuySkin(const SkinForSaleRecord& sale) {
    QZ2TutorialController::TutorialNodeTypeClick(TutorialNodeType::BuySkin);
    const Price price = GunDeals::SkinPrice(sale);
    if (GunDeals::IsForEarning(sale)) return AddSkin(sale, price);
    const auto buy = [self = Ref<WeaponSkinView>(this), &sale, price] {
        if (self) self->AddSkin(sale, price);
    };
    GunDeals::AskToBuy(SharedText::kBuyThisSkin, GunSkinManager::GetNameID(sale.picName, sale.skinIndex),
                       price, buy);
}

void WeaponSkinView::AddSkin(const SkinForSaleRecord& sale, const Price& price) {
    // In a tutorial the gun wears the skin at once, and no screen presents the skin.
    const bool isTutorial = QZ2TutorialController::IsRunning() || QuickTutorial::IsPlaying();
    if (!GunDeals::GetSkin(sale, price, TradeFeature::BuySkin, /*wear=*/isTutorial)) return;
    WeaponShopView::TrackSubAction("BUY");
    // The next pack of skins is only offered after SKIN_COMBO_MISSION_CHECK missions.
    PromotionSystem::instance()->count_CheckSkinCombo = DDefine::SKIN_COMBO_MISSION_CHECK;
    // The hand has led the player to more power. When he has enough, it leads him out of the shop.
    WeaponShopView& shop = *WeaponShopView::Instance;
    if (shop.KeepHand && shop.TutorialHand().ShouldJump()) {
        TutorialHand().Object().SetActive(false);
        shop.HandTargetBack();
    }
    if (isTutorial) return;
    RewardReceivedManager::instance()->AddWeaponSkin(GunSkinManager::LookName(sale.picName, sale.skinIndex));
    RewardReceivedManager::instance()->ShowReward();
}

void WeaponSkinView::BuyGunToUnlockSkin() {
    const ConfigCardRecord* card = WeaponShopView::CheckUnlockCardMastery(_gunConfigs->idItem);
    GunDeals::OfferGun(*_gunConfigs, DUtil::GetString(SharedText::kWarning), TradeFeature::BuyGun,
                       /*alsoGrant=*/{}, [&gun = *_gunConfigs, card] {
                           WeaponShopView::TrackSubAction("BUY");
                           WeaponShopView::PresentGun(gun, card);
                       });
}

// If the gun is in the second slot, it also moves into the first slot, in exchange for the gun there.
void WeaponSkinView::EquipSkin() {
    const ItemConfig& gun = *_gunConfigs;
    GunDeals::WearSkin(gun, SelectedSkinId(), [&] {
        constexpr int kFirst = DataPlayerDefault::Default_SlotEqui1,
                      kSecond = DataPlayerDefault::Default_SlotEqui2;
        DSystem& game = *DSystem::instance();
        const int *first = game.userData->EquipedItems().Find(kFirst),
                  *second = game.userData->EquipedItems().Find(kSecond);
        if (!first || !second || *second != gun.idItem) return;
        game.EquipedItems(kSecond, *first);
        game.EquipedItems(kFirst, gun.idItem);
    });
}

}  // namespace Orvale
