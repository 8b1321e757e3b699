#include "config/config_manager.h"
#include "config/tables/shop/config_promotion_packs.h"
#include "config/tables/shop/config_shop_bank_item.h"
#include "engine/data/settings_store.h"
#include "engine/scene/scene.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "meta/cards/card_system_controller.h"
#include "meta/farm/farm_mode_manager.h"
#include "shop/gold_exchange.h"
#include "shop/growth_fund_system.h"
#include "shop/iap_manager.h"
#include "shop/payment_controller.h"
#include "shop/product_grants.h"
#include "shop/promotions/pack_contents.h"
#include "shop/promotions/promotion_system.h"
#include "shop/vip_subscription_controller.h"
#include "tests/claims/claims.h"

namespace Orvale::test {
namespace {

std::string Purchases() {
    const DSystem& game = *DSystem::instance();
    const auto& user = *game.userData;
    int skins = 0, copies = 0;
    for (const auto& [gun, owned] : user.gunSkinData)
        for (int skin = 1; skin < 30; ++skin) skins += owned.isOwnSkin(skin);
    for (const auto& [id, card] : CardSystemController::Instance()->DicActiveCard()) copies += card.Quantity;
    return engine::Format("{0} bought, {1} for {2:F0}, {3} guns, {4} skins, {5} copies, {6} spins, fund {7} with {8}, "
                          "piggy {9}.{10}, {11} packs",
                          game.prevPurchased, user.purchasedCount, user.purchasedMoney, user.inventory.size(), skins,
                          copies, user.luckySpinnerTicket, GrowthFundSystem::purchased_growthfund.Get(),
                          GrowthFundSystem::lst_claim_id_growthfund.Get().size(), user.piggyBank_PigLevel,
                          user.piggyBank_CurStep, PromotionSystem::instance()->Lst_PromoSkuOwned().size()) +
           (FarmModeManager::Instance()->UserFarmModeData().timeStartMembership ? ", member" : "") +
           (engine::SettingsStore::GetText("vip_subscription_expiry_utc").empty() ? "" : ", VIP");
}

void PreparePlayer() {
    OwnEveryCard();
    DSystem::instance()->userData->piggyBank_CurStep = 6;
}

}  // namespace

Claim BuyingRow(std::string name, std::string_view product, std::string entries) {
    const std::string sku = std::string(ProductGrants::kPrefix) + std::string(product);
    return {.name = name,
            .setUp = PreparePlayer,
            .playFirst =
                [sku](RealGame& game) {
                    game.RunUntil(IAPManager::IsInitialized, "the store");
                    PaymentController::purchaseItemClick(sku);
                },
            .reach = "wait for Buy",
            .button = "Buy",
            .holdings = Purchases,
            .entries = std::move(entries)};
}

namespace {

// What is sold for gold or paid by the fund, on a button that does only that.
Claim ButtonRow(std::string name, std::function<void()> action, std::string entries) {
    const auto addButton = [action](RealGame& game) {
        game.FromJson(R"({"Canvas": {"order": 970}, "children": [{"name": "Take", "use": "Button Go", "text": "OK"}]})");
        engine::FindObject("Take")->Get<engine::Button>()->SetClick([action, isTaken = false]() mutable {
            if (!std::exchange(isTaken, true)) action();
        });
    };
    return {.name = name,
            .setUp = PreparePlayer,
            .playFirst = addButton,
            .button = "Take",
            .holdings = Purchases,
            .entries = std::move(entries)};
}

std::vector<Claim> StoreClaims() {
    const auto exchange = [] {
        GoldExchange::Buy(*ConfigManager::instance()->configShopBankExchangeItem()->GetConfigByIndex(1));
    };
    const auto buySpins = [] {
        PackContents::BuyForGold(*ConfigManager::instance()->configPromotionPacks()->GetConfigBySku("gold.spinnertickets"));
    };
    return {
        BuyingRow("PackOfGold", "002paymoney"),
        BuyingRow("PackOfCash", "005gamemoney"),
        BuyingRow("GunDeal", "promo.gundeal9"),
        BuyingRow("DealOfTheDay", "promo.dealoftheday.deal2"),
        BuyingRow("PiggyBank", "promo.piggy1"),
        BuyingRow("NoAds", "promo.adsfree.20lifetime"),
        BuyingRow("Fund", "promo.growthfund"),
        BuyingRow("Membership", "promo.hijack.membership"),
        BuyingRow("Subscription", "subs.7d",
                  R"({"vip_subscription_last_reward_received": "\"2025-03-05T00:00:00\""})"),
        {.name = "DayOfASubscriber",
         .open = [] { VIPSubscriptionController::GrantDailyReward(); },
         .reach = "wait for btnOk",
         .button = "btnOk",
         .holdings = Purchases,
         .entries = R"({"vip_subscription_expiry_utc": "\"2025-03-09T00:00:00\""})"},
        BuyingRow("FlashSale", "flashsale.group2.008pack"),
        ButtonRow("CashForGold", exchange, R"({"payMoney": "500"})"),
        ButtonRow("SpinsForGold", buySpins, R"({"payMoney": "500"})"),
        ButtonRow(
            "FundMilestone",
            [] {
                GrowthFundSystem::instance()->forcedMissions.insert(14);
                GrowthFundSystem::instance()->OnClaimReward(1);
            },
            R"({"purchased_growthfund": 1})"),
    };
}

CLAIMS(Store, StoreClaims());

}  // namespace
}  // namespace Orvale::test
