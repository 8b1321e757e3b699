// Whatever the store does, the player has exactly what he has paid for.
#include <gtest/gtest.h>

#include "config/config_manager.h"
#include "config/tables/shop/config_promotion_packs.h"
#include "config/tables/shop/config_shop_bank_item.h"
#include "config/tables/shop/config_sku.h"
#include "engine/data/settings_store.h"
#include "engine/services/store.h"
#include "engine/text/currency.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "meta/boxes/combo_card_box_system.h"
#include "shop/config_one_time_offer.h"
#include "shop/one_time_offer_controller.h"
#include "shop/vip_subscription_controller.h"
#include "tests/shop/at_the_store.h"
#include "ui/resource_string_controller.h"

namespace Orvale::test {
namespace {

using engine::OrderState, engine::StoreOrder, engine::TestPurchase;

// Plays purchases through a running game and compares the player's gold, cash, skins and messages
// with what was paid. A purchase comes in by one of three ways: Buy or purchaseItemClick asks the
// store, Deliver or an entry in Orders() stands for an order that arrives by itself, and
// ApplyPurchase grants a product without the store. Tests then let the game run for some seconds
// before they look, as granting takes game time. Several restart the game in between, so that only
// what was saved can count. Gold is compared with kGoldAtFirst, and the first pack of gold counts
// twice.
const std::string kMoreGold = Sku("005paymoney"), kCash = Sku("002gamemoney");
constexpr int kPackOfMoreGold = 400;

TEST_F(AtTheStore, TheFirstPackOfEachMoneyIsDoubledAndOneTapIsOnePurchase) {
    bool hasSucceeded = false;
    // The callback sets a local flag by reference, so the game has to run before this test ends.
    // The second tap comes while the first purchase is still waiting and must be dropped: were it
    // queued, 400 more gold would arrive here.
    PaymentController::purchaseItemClick(kGold, 1.99f, [&] { hasSucceeded = true; });
    PaymentController::purchaseItemClick(kMoreGold);
    EXPECT_TRUE(PaymentController::isWaitingPurchasePopup());
    game.Run(2);
    EXPECT_TRUE(hasSucceeded);
    EXPECT_EQ(Gold(), kGoldAtFirst + 2 * kPackOfGold);
    // The same product as the dropped tap is now bought properly. The doubling belongs to the
    // money and not to the product, so kGold has used it up and this pack gives its plain 400.
    Buy(kMoreGold);
    EXPECT_EQ(Gold(), kGoldAtFirst + 2 * kPackOfGold + kPackOfMoreGold);
    // 1.99 + 4.99 is 6.98, which is kept as the whole number 7. The average below divides by the
    // two purchases made, although its name speaks of three, and gives 3.49.
    EXPECT_EQ(DSystem::instance()->userData->purchasedMoney, 7);
    EXPECT_EQ(IAPManager::GetAveragePriceOfTheLast3SKU(), (1.99f + 4.99f) / 2);
    EXPECT_TRUE(TheStore().Orders().empty());

    const auto cash = DSystem::instance()->gameMoney();
    Buy(kCash);
    const auto first = DSystem::instance()->gameMoney() - cash;
    Buy(kCash);
    // The first pack is doubled and the second is not, so both together are one and a half times
    // the first: if the first brought 1000, the second brings 500 and the sum is 1500. Cash still
    // has its own doubling after gold has used up that of gold.
    EXPECT_EQ(DSystem::instance()->gameMoney() - cash, first + first / 2);
}

TEST_F(AtTheStore, EveryProductIsCalledByItsName) {
    for (const Language language : {Language::English, Language::German}) {
        ResourceStringController::Instance()->SetLanguage(language);
        // The texts are loaded again after each change of language, before any name is asked for.
        ResourceStringController::Instance()->LoadBundleData();
        for (const ConfigSKURecord* product : *ConfigManager::instance()->configSKU()) {
            const std::string name = TheStore().Find(product->sku)->name();
            // A name that is empty, equals the product's id or starts with "E:" does not count as
            // a name.
            EXPECT_FALSE(name.empty() || name == product->sku || name.starts_with("E:")) << product->sku;
        }
    }
}

TEST_F(AtTheStore, AnOrderThatComesTwiceIsGrantedOnce) {
    std::optional<StoreOrder> order;
    // Keeps a copy of the order as the store announces it, so that the very same one can be
    // announced again later. It must be added before Buy, or the optional stays empty and cannot
    // be read below.
    TheStore().ordered.Add([&](const StoreOrder& told) { order = told; });
    Buy(kGold);
    const auto gold = Gold();
    TheStore().ordered(*order);
    game.Run(3);
    // The first repeat meets the game that granted the order, the second one a game that has
    // restarted. The memory of granted orders must therefore be saved and not just held while the
    // game runs.
    Restart();
    TheStore().ordered(*order);
    game.Run(3);
    EXPECT_EQ(Gold(), gold);
}

TEST_F(AtTheStore, OrdersOfAnotherDayAreAllGrantedOnTheMap) {
    // The orders are written straight into the store as paid, so no purchase is under way when
    // they are found. Their sequence matters for the sum: kGold comes before kMoreGold and takes
    // the doubling, which gives two packs of gold plus 400. The cash between them does not touch
    // the doubling of gold.
    for (const std::string& sku : {kGold, kCash, kMoreGold}) {
        TheStore().Orders().push_back({.number = "late " + sku, .product = sku, .state = OrderState::Paid});
        // Saved before the restart, since the orders have to be read back from there.
        TheStore().SaveOrders();
    }
    const auto cash = DSystem::instance()->gameMoney();
    Restart();
    EXPECT_EQ(Gold(), kGoldAtFirst + 2 * kPackOfGold + kPackOfMoreGold);
    EXPECT_GT(DSystem::instance()->gameMoney(), cash);
    EXPECT_TRUE(TheStore().Orders().empty());
}

TEST_F(AtTheStore, AKillAtAnyMomentLosesAndDoublesNothing) {
    // Collects the saved state at each flush during one purchase. Every one of them is a moment at
    // which the game could have been killed, and the loop starts the game again from each.
    const auto stores = game.FlushesDuring([&] { Buy(kGold); });
    for (const auto& store : stores) {
        // Paid means that the order is either noted as granted or still listed by the store.
        // Before that the gold must be unchanged, afterwards it must be exactly two packs, whether
        // the kill came before or after the grant. The list of orders is only read when there is
        // no note of granted orders, and it must exist then.
        const bool wasPaid =
            store.Find("granted_orders") || store.Find("(orders of the test store)")->AsText() != "[]";
        game.RestartFrom(store);
        Begin();
        game.Run(3);
        EXPECT_EQ(Gold(), kGoldAtFirst + (wasPaid ? 2 * kPackOfGold : 0));
        // An order that was granted before the kill must still be cleared from the store after the
        // restart, without giving gold again.
        EXPECT_TRUE(TheStore().Orders().empty());
    }
}

TEST_F(AtTheStore, RefusalsAreToldAndOneThatWasNoneIsForgotten) {
    Buy(kGold, TestPurchase::Cancelled);
    EXPECT_TRUE(Says(5637));
    // A refusal must also end the waiting, as a tap made during a wait is dropped.
    EXPECT_FALSE(PaymentController::isWaitingPurchasePopup());
    Buy(kGold, TestPurchase::Declined);
    EXPECT_TRUE(Says(5635));
    EXPECT_EQ(Gold(), kGoldAtFirst);
    Buy(kGold, TestPurchase::RefusedThenBought);
    // The two refusals before did not use up the doubling, so the first purchase that succeeds
    // still gives two packs.
    EXPECT_EQ(Gold(), kGoldAtFirst + 2 * kPackOfGold);
    EXPECT_FALSE(Says(5635));
}

TEST_F(AtTheStore, AnOpenPaymentIsGrantedWhenItIsPaidADayLater) {
    Buy(kGold, TestPurchase::LeftOpen);
    EXPECT_TRUE(Says(28004));
    // The message is closed first, so that the next check sees a new one and not the one left from
    // before.
    game.Play("back\nwait 1 seconds");
    Buy(kGold);
    EXPECT_TRUE(Says(28004)) << "he still has to pay the first";
    game.Play("back\nwait 1 seconds\ncall TimeService.PassDays 1\nwait 2 seconds");
    // The open order has to outlive both the day and the restart, and it gives nothing until it is
    // paid.
    Restart();
    EXPECT_EQ(Gold(), kGoldAtFirst);
    game.Play("call Store.PayOpenOrders\nwait 3 seconds");
    // Exactly one order was open. Had the second attempt opened another, paying both would give
    // three packs: two for the first and one for the second.
    EXPECT_EQ(Gold(), kGoldAtFirst + 2 * kPackOfGold);
}

TEST_F(AtTheStore, SilenceEndsTheWaitAndTheOrderMayFollow) {
    Buy(kGold, TestPurchase::NoAnswer, 92);
    EXPECT_TRUE(Says(5575));
    // The order arrives after the game has stopped waiting for it. It is granted all the same,
    // because granting does not depend on a purchase being under way.
    game.Play("back\nwait 1 seconds\ncall Store.Deliver " + kGold + "\nwait 3 seconds");
    EXPECT_EQ(Gold(), kGoldAtFirst + 2 * kPackOfGold);
}

TEST_F(AtTheStore, AnUnknownProductStaysWithTheStore) {
    TheStore().Deliver("com.somebody.else");
    game.Run(3);
    // Asserted and not just expected, since the next line reads the first order and there must be
    // one.
    ASSERT_EQ(TheStore().Orders().size(), 1u);
    // The order stays Paid and is not confirmed, so a product the game does not know is neither
    // granted nor lost, and it does not count as a purchase.
    EXPECT_EQ(TheStore().Orders()[0].state, OrderState::Paid);
    EXPECT_EQ(DSystem::instance()->userData->purchasedCount, 0);
}

TEST_F(AtTheStore, NothingIsSoldWhileNothingCanBeSaved) {
    // With this flag off, a purchase is refused before there is any order, so no money is taken
    // for something that could not be kept.
    DSystem::instance()->isDataLoadOK = false;
    Buy(kGold);
    EXPECT_TRUE(Says(5444));
    EXPECT_TRUE(TheStore().Orders().empty());
    // This order comes without a tap and cannot be refused that way. It has to wait with the store
    // and is granted once the flag is on again, here without a restart.
    TheStore().Deliver(kGold);
    game.Run(3);
    EXPECT_EQ(Gold(), kGoldAtFirst);
    DSystem::instance()->isDataLoadOK = true;
    game.Play("back\nwait 3 seconds");
    EXPECT_EQ(Gold(), kGoldAtFirst + 2 * kPackOfGold);
}

TEST_F(AtTheStore, AFlashSaleBeatsTheStoreAlsoOnItsFirstDoubledPack) {
    // Takes doubles, so whole amounts of cash are not cut off by the division.
    const auto cashForADollar = [](double cash, double price) { return cash / price; };
    for (const auto* packs :
         {&OneTimeOfferController::Config().Pack1, &OneTimeOfferController::Config().Pack2})
        for (const auto& pack : *packs)
            for (const auto* row : *ConfigManager::instance()->configShopBankCashItem())
                if (row->price <= pack.Price)
                    EXPECT_GT(cashForADollar(pack.PackValue, pack.Price),
                              cashForADollar(2 * row->itemValue, row->price))
                        << pack.Sku << " and " << row->price;
}

TEST_F(AtTheStore, RestoringBringsBackWhatWasBoughtForGood) {
    const std::string noAds = Sku("promo.adsfree.20lifetime");
    // Restoring takes the same way as a purchase, with a product id of its own. With no order to
    // bring back it has to say so.
    Buy(PaymentController::RESTORE_PURCHASE_SKU);
    EXPECT_TRUE(Says(5575)) << "there is nothing";
    game.Play("back\nwait 1 seconds");
    // The order is already confirmed, as for something bought and granted elsewhere, so it is the
    // restore that has to bring it here.
    TheStore().Orders().push_back(
        {.number = "on another device", .product = noAds, .state = OrderState::Confirmed});
    Buy(PaymentController::RESTORE_PURCHASE_SKU);
    EXPECT_TRUE(Says(5636));
    EXPECT_TRUE(PromotionSystem::instance()->OwnedThisPromo(noAds));
    EXPECT_TRUE(DSystem::instance()->isUsedRestoreNonConsumablePurchaseInThisDevice);
}

TEST_F(AtTheStore, DaysWithoutAdsOutlastAVisitWithALaterDate) {
    // Buying and asking for days without ads both wait for the server's time, as both depend on
    // the date.
    const auto arrive = [this] {
        game.RunUntil([] { return ServerConfigManager::instance()->HaveServerTime; }, "the server's time");
        game.Run(1);
    };
    arrive();
    PaymentController::ApplyPurchase(Sku("promo.adsfree.7d"));
    game.Run(1);
    // Each number of days is added to the clock as the step before left it, so the clock stands at
    // day 40, day 0 and day 8. The week is over on day 40, there again on day 0 and over for good
    // on day 8. Only the first entry is spelled out as a pair, which gives the others their type.
    for (const auto& [days, isActive] : {std::pair(40, false), {-40, true}, {8, false}}) {
        game.Play(engine::Format("call TimeService.PassDays {0}\nwait 2 seconds", days));
        Restart();
        arrive();
        EXPECT_EQ(DSystem::instance()->IsSubscriptionAdsOffer(), isActive) << days;
    }
}

TEST_F(AtTheStore, DaysWithoutAdsBoughtAfterAWrongDateFollowThoseThatWereLeft) {
    const auto buyAWeek = [this] {
        game.RunUntil([] { return ServerConfigManager::instance()->HaveServerTime; }, "the server's time");
        PaymentController::ApplyPurchase(Sku("promo.adsfree.7d"));
        game.Run(1);
    };
    buyAWeek();
    game.Play("call TimeService.PassDays 40\nwait 2 seconds");
    // The game has now seen the week as over. It must not throw the days away for that, since the
    // clock goes back below.
    EXPECT_FALSE(DSystem::instance()->IsSubscriptionAdsOffer());
    game.Play("call TimeService.PassDays -40\nwait 2 seconds");
    buyAWeek();
    // Day 8 lies past the first week but within two. The second purchase therefore has to be added
    // to the 7 days that were left, which makes 14. Counted from the day of buying, it would have
    // ended on day 7.
    game.Play("call TimeService.PassDays 8\nwait 2 seconds");
    EXPECT_TRUE(DSystem::instance()->IsSubscriptionAdsOffer());
}

TEST_F(AtTheStore, TheStoreSaysHowLongASubscriptionRuns) {
    game.RunUntil([] { return ServerConfigManager::instance()->HaveServerTime; }, "the server's time");
    EXPECT_TRUE(VIPSubscriptionController::TrialOffer());
    Buy(VIPSubscriptionController::SKU);
    game.Play("tap btnOk\nwait 1 seconds");
    EXPECT_TRUE(DSystem::instance()->isOwnedGunSkin(VIPSubscriptionController::GunSkinReward));
    EXPECT_EQ(Gold(), kGoldAtFirst + VIPSubscriptionController::RewardDailyGold);
    // The steps add up to day 5 and day 8, so the subscription has to end in between. The trial is
    // not offered again, neither while it runs nor after it.
    for (const auto& [days, isActive] : {std::pair(5, true), {3, false}}) {
        game.Play(engine::Format("call TimeService.PassDays {0}\nwait 2 seconds", days));
        Restart();
        game.RunUntil([] { return ServerConfigManager::instance()->HaveServerTime; }, "the server's time");
        EXPECT_EQ(VIPSubscriptionController::IsActive(), isActive);
        EXPECT_FALSE(VIPSubscriptionController::TrialOffer());
    }
}

TEST_F(AtTheStore, PricesAreThoseOfThePlayersCountry) {
    // The store's own price wins over the 9 passed in, which is used only for a product the store
    // does not know.
    EXPECT_EQ(IAPManager::GetLocalizedPricingSymbolAfter(kGold, 9, true), "$1.99");
    EXPECT_EQ(IAPManager::GetLocalizedPricingSymbolAfter("unknown", 9, true), "$9.00");
    // The code may be in small letters. The currency decides the decimals, none for JPY and three
    // for KWD, and the side of the sign. Without a sign the code itself is written, and an unknown
    // code leaves just the number with two decimals.
    const std::tuple<const char*, double, const char*> cases[] = {{"eur", 4.99, "4.99 €"},
                                                                  {"JPY", 1500, "¥1,500"},
                                                                  {"VND", 49000, "49,000 ₫"},
                                                                  {"KWD", 1.5, "1.500 KWD"},
                                                                  {"???", 5, "5.00"}};
    for (const auto& [code, amount, text] : cases) EXPECT_EQ(engine::FormatCurrency(amount, code), text);
}

// ---- Packs

// What a pack's page shows is what arrives. In the second round he has all guns and skins, and gets money for
// them.
TEST_F(AtTheStore, EveryPackGivesWhatItPromises) {
    engine::SettingsStore::SetText("ELO_ExclusiveSkins",
                                   R"(["AK47_30", "AK47_31"])");  // of events that are over
    // Written out before the restart, so that the game starts with these skins already owned.
    engine::SettingsStore::Flush();
    Restart();
    DSystem& player = *DSystem::instance();
    PromotionSystem& promotions = *PromotionSystem::instance();
    const auto isGun = [](const auto& item) {
        return item.itemType == ItemType::WEAPON || item.itemType == ItemType::WEAPON_SKIN;
    };
    // An underscore tells a skin from a gun: "AK47_30" is looked up among the skins, "AK47" among
    // the guns.
    const auto owns = [&](const std::string& pic) {
        return pic.find('_') == pic.npos ? player.CheckHaveGun(player.GetGunID(pic))
                                         : player.isOwnedGunSkin(pic);
    };
    // The packs are bought one after another by the same player, so already in the first round a
    // gun from an earlier pack may turn into gold. What to expect is therefore worked out anew
    // before each purchase.
    for (const int round : {1, 2})
        for (const ConfigPromotionPacksRecord* pack : *ConfigManager::instance()->configPromotionPacks()) {
            using enum PromotionPackType;
            if (pack->purchaseId == PaymentController::RESTORE_PURCHASE_ID || pack->packType == BATTLE_PASS ||
                pack->packType == GUN_COMBO)
                continue;  // tests/quests/passes_test.cpp has the passes
            SCOPED_TRACE(engine::Format("{0}, round {1}", pack->sku, round));
            // Set before the items are read and again for each pack, so that the expected gold and
            // the purchase meet the piggy bank at the same step.
            player.userData->piggyBank_CurStep = 9;
            const auto items = promotions.GetListPackItems(*pack);
            ASSERT_FALSE(items.empty());
            std::int64_t gold = Gold();
            std::size_t boxes = ComboCardBoxSystem::OpeningBoxes().size();
            // Works out the expected sums before the purchase, because owns() has to tell what he
            // had until then. A pack with 500 gold and a gun he already has, worth 200, must bring
            // 700.
            for (const auto& item : items) {
                if (item.itemType == ItemType::GOLD) gold += item.amount;
                if (item.itemType == ItemType::PIGGYBANK_ITEM)
                    gold += player.userData->piggyBank_CurGoldAmount();
                if (item.itemType == ItemType::GACHABOX) boxes += item.amount;
                if (isGun(item) && owns(item.gunPic)) gold += item.convertGold;
            }
            // Grants the pack without the store, so no order and no waiting are involved and the
            // sums can be compared at once.
            PaymentController::ApplyPurchase(pack->sku);
            EXPECT_EQ(Gold(), gold);
            EXPECT_EQ(ComboCardBoxSystem::OpeningBoxes().size(), boxes);
            for (const auto& item : items)
                if (isGun(item)) EXPECT_TRUE(owns(item.gunPic)) << item.gunPic;
        }
}

}  // namespace
}  // namespace Orvale::test
