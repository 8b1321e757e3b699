/*
 * Builds the claim rows for the store: products for real money, exchanges for gold, the fund's
 * milestone and a subscriber's daily reward. BuyingRow opens a purchase directly through the
 * payment controller, while StoreRow opens a block of the store's page and follows a route on it.
 * Nearly all of what can change hands is read back by Purchases as one line of text. BuyingRow is
 * also used by the pass rows, so it stands outside the unnamed namespaces.
 */
#include <algorithm>

#include "engine/data/settings_store.h"
#include "engine/scene/scene.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "meta/cards/card_system_controller.h"
#include "meta/farm/farm_mode_manager.h"
#include "shop/bank/shop_bank_view.h"
#include "shop/growth_fund_system.h"
#include "shop/iap_manager.h"
#include "shop/packs/promotion_packs_content_item.h"
#include "shop/payment_controller.h"
#include "shop/product_grants.h"
#include "shop/promotions/promotion_system.h"
#include "shop/vip_subscription_controller.h"
#include "tests/claims/claims.h"

namespace Orvale::test {
namespace {

// Collects counts instead of names, so a product shows through the numbers it moves. The piggy
// bank is written as level and step: level 1 at step 6 reads 1.6. Membership and VIP are added
// only while they are there.
std::string Purchases() {
    const DSystem& game = *DSystem::instance();
    const auto& user = *game.userData;
    int skins = 0, copies = 0;
    const auto packs =
        std::ranges::count_if(PromotionSystem::instance()->Lst_PromoSkuOwned(),
                              [&](const std::string& sku) { return game.UserBoughThisSKU(sku); });
    // Skins are asked for by number, 1 to 29, for each gun in the data; one numbered 30 or higher
    // would not be counted.
    for (const auto& [gun, owned] : user.gunSkinData)
        for (int skin = 1; skin < 30; ++skin) skins += owned.isOwnSkin(skin);
    for (const auto& [id, card] : CardSystemController::Instance()->DicActiveCard()) copies += card.Quantity;
    return engine::Format(
               "{0} bought, {1} for {2:F0}, {3} guns, {4} skins, {5} copies, {6} spins, fund {7} with {8}, "
               "piggy {9}.{10}, {11} packs",
               game.prevPurchased, user.purchasedCount, user.purchasedMoney, user.inventory.size(), skins,
               copies, user.luckySpinnerTicket, GrowthFundSystem::purchased_growthfund.Get(),
               GrowthFundSystem::lst_claim_id_growthfund.Get().size(), user.piggyBank_PigLevel,
               user.piggyBank_CurStep, packs) +
           (FarmModeManager::Instance()->MembershipRemainTime() ? ", member" : "") +
           (engine::SettingsStore::GetText("vip_subscription_expiry_utc").empty() ? "" : ", VIP");
}

void PreparePlayer() {
    OwnEveryCard();
    DSystem::instance()->userData->piggyBank_CurStep = 6;
}

}  // namespace

Claim BuyingRow(std::string name, std::string_view product, std::string entries) {
    // The row keeps a full string of its own, made of the common prefix and the product's short
    // name. The lambda copies it, so nothing depends on how long the caller's text lives.
    const std::string sku = std::string(ProductGrants::kPrefix) + std::string(product);
    return {.name = name,
            .setUp = PreparePlayer,
            .playFirst =
                [sku](RealGame& game) {
                    // The purchase may be started only once the store has been initialised, which
                    // can take some frames.
                    game.RunUntil(IAPManager::IsInitialized, "the store");
                    PaymentController::purchaseItemClick(sku);
                },
            .reach = "wait for Buy",
            .button = "Buy",
            .holdings = Purchases,
            .costsMoney = true,
            .entries = std::move(entries)};
}

namespace {

// For purchases that bring a membership or a subscription; it differs from BuyingRow in the
// mayEndBehind flag alone.
Claim LastingRow(std::string name, std::string_view product, std::string entries = "{}") {
    Claim row = BuyingRow(std::move(name), product, std::move(entries));
    row.mayEndBehind = true;
    return row;
}

// A button of the store's page.
Claim StoreRow(std::string name, ShopBankCategoryType block, std::string reach, std::string button,
               std::string entries) {
    // The route always starts with a wait of one second after the block is opened, so a row with
    // nothing else to tap can pass an empty route. The button is then looked for right on the
    // page.
    return {.name = std::move(name),
            .setUp = PreparePlayer,
            .open =
                [block] {
                    // The forced mission and the unlocked packs have to be in place before the
                    // page is opened on the last line.
                    GrowthFundSystem::instance()->forcedMissions.insert(14);
                    PromotionSystem::instance()->CheckUnlockPromotionPacks();  // the map is about to
                    ShopBankView::Open(block);
                },
            .reach = "wait 1 seconds\n" + reach,
            .button = std::move(button),
            .holdings = Purchases,
            .entries = std::move(entries)};
}

// The page of a pack in the store, whose button asks whether he is sure.
void BuySpinsForGold(RealGame& game) {
    // Gives back an empty reference as long as the pack is not on the page, which is what the wait
    // below tests for.
    const auto page = [] {
        for (const auto& pack : engine::FindAll<PromotionPacksContentItem>())
            if (pack->Current_SKU() == "gold.spinnertickets") return pack;
        return engine::Ref<PromotionPacksContentItem>();
    };
    // The pack appears only after the page has been built, so clicking at once would follow an
    // empty reference.
    game.RunUntil([&] { return static_cast<bool>(page()); }, "the pack of spins");
    page()->Format()->BuyButtonClick();
}

std::vector<Claim> StoreClaims() {
    // The button's question is answered by the row's own button, Yes, after playFirst has clicked
    // the pack. The 500 of payMoney are there to pay with.
    Claim spins = StoreRow("SpinsForGold", ShopBankCategoryType::OFFER, "", "Yes", R"({"payMoney": "500"})");
    spins.playFirst = BuySpinsForGold;
    // The subscriber's row buys nothing: its entry holds an expiry time, under the same key that
    // Purchases reads for VIP. That value is a quoted string inside a JSON string, hence the
    // escaped quotes.
    return {
        BuyingRow("PackOfGold", "002paymoney"),
        BuyingRow("PackOfCash", "005gamemoney"),
        BuyingRow("GunDeal", "promo.gundeal9"),
        BuyingRow("DealOfTheDay", "promo.dealoftheday.deal2"),
        BuyingRow("PiggyBank", "promo.piggy1"),
        BuyingRow("NoAds", "promo.adsfree.20lifetime"),
        BuyingRow("Fund", "promo.growthfund"),
        LastingRow("Membership", "promo.hijack.membership"),
        LastingRow("Subscription", "subs.7d"),
        {.name = "DayOfASubscriber",
         .open = [] { VIPSubscriptionController::GrantDailyReward(); },
         .reach = "wait for btnOk",
         .button = "btnOk",
         .holdings = Purchases,
         .entries = R"({"vip_subscription_expiry_utc": "\"2025-03-09T00:00:00\""})"},
        BuyingRow("FlashSale", "flashsale.group2.008pack"),
        StoreRow("CashForGold", ShopBankCategoryType::EXCHANGE, "tap Item_EXCHANGE_1\nwait 0.5 seconds",
                 "Yes", R"({"payMoney": "500"})"),
        spins,
        StoreRow("FundMilestone", ShopBankCategoryType::GROWTH, "", "go_Btn_Claim",
                 R"({"purchased_growthfund": 1})"),
    };
}

CLAIMS(Store, StoreClaims());

}  // namespace
}  // namespace Orvale::test
