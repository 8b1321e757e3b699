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

// In spite of its name, the field `gunPic` of an item can also be the id of a card or of a kind of boxes.
using PackItem = ConfigPromotionPacksItemsRecord;

constexpr int kClipsWithPackGun = 10;  // how many full clips come with a gun

// Shows the cards as soon as the player is on the map and no popup with boxes or packs is open.
engine::Routine<> ShowBoughtCards() {
    co_await engine::NextFrame();
    co_await engine::Until([] {
        return DSystem::instance()->gameCurState == GameState::GAME_STATE_MAP &&
               !Popup_BoxGachaView::Live() &&
               !GUIManager::instance()->IsLastestView(Popup_PromotionPackView::DescribedType());
    });
    BoxGachaManager::Instance()->OnShowBoxGachaPopUp(/*box=*/{}, PopUpGachaBoxUIAction::ShowCardImmediately);
}

// Gives the player the items of a pack. Call Add for each item, and then Finish, which gives him the money
// (one sum for each currency) and the card boxes. Add gives everything else at once.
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
                cash += IntExtensions::ScaleByProgress(item.amount);  // grows with the won missions
                return;
            case ItemType::PIGGYBANK_ITEM:
                gold += game.userData->piggyBank_CurGoldAmount();
                return;
            case ItemType::REMOVE_ADS:
                return game.SubscriptionAdsOffer_Register(item.amount);  // days without ads
            case ItemType::CARD:
                return AddCards(item);
            case ItemType::GACHABOX:
                boxes.insert(boxes.end(), item.amount, engine::ParseInt(item.gunPic).value());
                return;
            case ItemType::WHEEL_TICKET:
                return AddTickets(item.amount);
            case ItemType::EST_COIN:  // a currency of the Outbreak, an event with a campaign of its own
                return game.AddESTCoin(item.amount, /*hidesNumber=*/false, TradeFeature::Shop);
            default:
                return;  // functions in product_grants.cpp give the other kinds, such as faster energy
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
        // With `unlock`, InventoryUpdate gives the player the gun.
        game.InventoryUpdate(gun->idItem, game.userData->GunLevel(), /*unlock=*/true);
        game.AddBulletGun(gun->idItem, kClipsWithPackGun * gun->clipSize());
        rewards.push_back({PurchaseRewardType::Weapon, 1, item.gunPic});
    }

    void AddSkin(const PackItem& item) {
        DSystem& game = *DSystem::instance();
        if (game.isOwnedGunSkin(item.gunPic)) return Convert(item);
        const auto [gun, skin] = GunSkinManager::GunAndSkinOf(item.gunPic);
        game.UnlockGunSkinOnly(gun, skin, /*autoEquip=*/false);
        rewards.push_back({PurchaseRewardType::WeaponSkin, 1, item.gunPic});
    }

    // The player already owns the gun or the skin, and gets money instead.
    void Convert(const PackItem& item) {
        gold += item.convertGold;
        cash += item.convertCash;
    }

    // The Outbreak has a wheel of its own. Elsewhere the tickets are for the spinner.
    static void AddTickets(int amount) {
        DSystem& game = *DSystem::instance();
        if (EventShortTimeController::IsInSpecialSpace())
            game.AddWheelTicket(amount, /*hidesNumber=*/false, TradeFeature::Shop);
        else
            game.AddLuckySpinnerTicket(amount, /*hidesNumber=*/false, TradeFeature::Shop);
    }

    // The first call only notes the card and how many copies there are. The second gives them to the player.
    void AddCards(const PackItem& item) {
        BoxGachaManager& cards = *BoxGachaManager::Instance();
        cards.AddTotalCardGachaAmount(engine::ParseInt(item.gunPic).value(), item.amount);
        cards.AddNewCardForUser();
        DSystem::instance()->StartRoutine(ShowBoughtCards());
        rewards.push_back({PurchaseRewardType::Card});
    }

    int gold = 0, cash = 0;
    std::vector<int> boxes;  // the kind of each card box, as a number
    // For the screen that shows the goods. Tickets and coins are missing here, because their amounts float up
    // on the screen anyway.
    PurchaseRewards rewards;
};

}  // namespace

PurchaseRewards PackContents::Give(const std::string& sku) {
    PromotionSystem& promotions = *PromotionSystem::instance();
    PackGifts gifts;
    for (const PackItem& item : promotions.GetListPackItems(sku)) gifts.Add(item);
    promotions.OnPurchasePromoPacksComplete(sku);  // comes after the loop, because it empties the piggy bank
    return gifts.Finish();
}

bool PackContents::BuyForGold(const ConfigPromotionPacksRecord& pack) {
    const auto isOnOffer = [&] { return pack.IsForGold() && PromotionSystem::instance()->IsLive(pack.sku); };
    // ApplyPurchase gives the player the things in the pack (by way of Give), and takes no real money.
    return Trade{.price = Price::Gold(engine::RoundToInt(pack.priceDisplay)),
                 .reason = TradeFeature::Shop,
                 .item = pack.sku,
                 .allowed = isOnOffer,
                 .showsPower = true}  // shows how the player's power rises
        .Make([&] { PaymentController::ApplyPurchase(pack.sku); });
}

}  // namespace Orvale
