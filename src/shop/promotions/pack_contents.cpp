#include "shop/promotions/pack_contents.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "engine/math/numbers.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/int_extensions.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/boxes/box_gacha_manager.h"
#include "meta/boxes/combo_card_box_system.h"
#include "shop/payment_controller.h"
#include "shop/promotions/promotion_system.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

namespace {

using PackItem = ConfigPromotionPacksItemsRecord;

constexpr int kClipsWithPackGun = 10;

engine::Routine<> ShowBoughtCards() {
    co_await engine::NextFrame();
    co_await engine::Until([] {
        return DSystem::instance()->gameCurState == GameState::GAME_STATE_MAP &&
               !Popup_BoxGachaView::Live() &&
               !GUIManager::instance()->IsLastestView(Popup_PromotionPackView::DescribedType());
    });
    BoxGachaManager::Instance()->OnShowBoxGachaPopUp({}, PopUpGachaBoxUIAction::ShowCardImmediately);
}

// Adds up while the items are gone through, so that money comes in one sum.
class PackGifts {
public:
    void Add(const PackItem& item) {
        DSystem& game = *DSystem::instance();
        switch (item.itemType) {
            case ItemType::WEAPON:
                return AddGun(item);
            case ItemType::WEAPON_SKIN:
                return AddSkin(item);
            case ItemType::GOLD:
                gold += item.amount;
                return;
            case ItemType::CASH:
                cash += IntExtensions::ScaleByProgress(item.amount);
                return;
            case ItemType::PIGGYBANK_ITEM:
                gold += game.userData->piggyBank_CurGoldAmount();
                return;
            case ItemType::REMOVE_ADS:
                return game.SubscriptionAdsOffer_Register(item.amount);
            case ItemType::CARD:
                return AddCards(item);
            case ItemType::GACHABOX:
                boxes.insert(boxes.end(), item.amount, engine::ParseInt(item.gunPic).value());
                return;
            case ItemType::WHEEL_TICKET:
                // Outside of the event's space there is one wheel: the lucky spinner.
                return EventShortTimeController::IsInSpecialSpace()
                           ? game.AddWheelTicket(item.amount, false, TradeFeature::Shop)
                           : game.AddLuckySpinnerTicket(item.amount, false, TradeFeature::Shop);
            case ItemType::EST_COIN:
                return game.AddESTCoin(item.amount, false, TradeFeature::Shop);
            default:
                return;  // the other kinds belong to packs that say themselves what they give
        }
    }

    PurchaseRewards Finish() {
        DSystem& game = *DSystem::instance();
        if (gold > 0) {
            game.AddPayMoney(gold, TradeFeature::ShopIAP);
            rewards.push_back({PurchaseRewardType::Gold, gold});
        }
        if (cash > 0) {
            game.AddGameMoney(cash, TradeFeature::ShopIAP);
            rewards.push_back({PurchaseRewardType::Cash, cash});
        }
        if (!boxes.empty()) {
            ComboCardBoxSystem::instance()->OpenComboBox(boxes, BoxEarnLocation::COMBOCARDBOX);
            rewards.push_back({PurchaseRewardType::Box});
        }
        return rewards;
    }

private:
    void AddGun(const PackItem& item) {
        DSystem& game = *DSystem::instance();
        const ItemConfig* gun = ConfigManager::instance()->configItem()->GetConfigByName(item.gunPic);
        if (game.CheckHaveGun(gun->idItem)) return Convert(item);
        game.InventoryUpdate(gun->idItem, game.userData->GunLevel(), true);
        game.AddBulletGun(gun->idItem, kClipsWithPackGun * gun->clipSize());
        rewards.push_back({PurchaseRewardType::Weapon, 1, item.gunPic});
    }

    void AddSkin(const PackItem& item) {
        DSystem& game = *DSystem::instance();
        if (game.isOwnedGunSkin(item.gunPic)) return Convert(item);
        const auto [gun, skin] = GunSkinManager::GunAndSkinOf(item.gunPic);
        game.UnlockGunSkinOnly(gun, skin, false);
        rewards.push_back({PurchaseRewardType::WeaponSkin, 1, item.gunPic});
    }

    void Convert(const PackItem& item) {
        gold += item.convertGold;
        cash += item.convertCash;
    }

    void AddCards(const PackItem& item) {
        BoxGachaManager& cards = *BoxGachaManager::Instance();
        cards.AddTotalCardGachaAmount(engine::ParseInt(item.gunPic).value(), item.amount);
        cards.AddNewCardForUser();
        DSystem::instance()->StartRoutine(ShowBoughtCards());
        rewards.push_back({PurchaseRewardType::Card});
    }

    int gold = 0, cash = 0;
    std::vector<int> boxes;
    PurchaseRewards rewards;
};

}  // namespace

PurchaseRewards PackContents::Give(const std::string& sku) {
    PromotionSystem& promotions = *PromotionSystem::instance();
    PackGifts gifts;
    for (const PackItem& item : promotions.GetListPackItems(sku)) gifts.Add(item);
    promotions.OnPurchasePromoPacksComplete(sku);
    return gifts.Finish();
}

bool PackContents::BuyForGold(const ConfigPromotionPacksRecord& pack) {
    const auto isOnOffer = [&] { return pack.IsForGold() && PromotionSystem::instance()->IsLive(pack.sku); };
    return Trade{.price = Price::Gold(engine::RoundToInt(pack.priceDisplay)),
                 .reason = TradeFeature::Shop,
                 .item = pack.sku,
                 .allowed = isOnOffer,
                 .showsPower = true}
        .Make([&] { PaymentController::ApplyPurchase(pack.sku); });
}

}  // namespace Orvale
