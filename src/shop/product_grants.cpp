#include "shop/product_grants.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/shop/config_promotion_packs.h"
#include "config/tables/shop/config_shop_bank_item.h"
#include "engine/core/log.h"
#include "engine/math/numbers.h"
#include "game/d_system.h"
#include "game/helpers/int_extensions.h"
#include "game/save/stored_value.h"
#include "game/user_data.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/passes/pass_system.h"
#include "liveops/passes/tower_pass_controller.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "liveops/short_time/event_short_time_energy_controller.h"
#include "meta/farm/farm_mode_manager.h"
#include "shop/growth_fund_system.h"
#include "shop/one_time_offer_controller.h"
#include "shop/promotions/basic_packs_first_purchase_manager.h"
#include "shop/promotions/basic_packs_promotion_system.h"
#include "shop/promotions/pack_contents.h"
#include "shop/promotions/promotion_system.h"
#include "shop/vip_subscription_controller.h"

namespace Orvale {

namespace {

struct GrantLine {
    // The product's id without kPrefix. "pass.*" stands for all products that begin with "pass.".
    std::string_view product;
    PurchaseRewards (*give)(const std::string& sku);
    // If this returns false, the order waits and is tried again later.
    bool (*canGive)(const std::string& sku) = [](const std::string&) { return true; };
    // The game (the normal one or the Outbreak) to which the product belongs. The player can get it there.
    Space space = Space::Normal;
    int (*whyNot)() = [] { return 0; };  // see ProductGrants::WhyNot

    bool Fits(std::string_view name) const {
        if (!product.ends_with('*')) return name == product;
        return name.starts_with(product.substr(0, product.size() - 1));
    }
};

// The daily pass and the raid boss's pass are both sold in two versions, Premium and Premium_Plus.
template <PassPremiumType type, EventID pass>
PurchaseRewards GiveSeasonPass(const std::string&) {
    PassSystem::instance()->BuyPass(type, pass);
    return {};
}

// The tower has passes for its lower floors (`phase` 1) and for its upper floors (`phase` 2). For each phase
// there are two passes, called "2 stars" and "3 stars". Each of them unlocks a row of rewards of its own.
template <int phase, int stars>
PurchaseRewards GiveTowerPass(const std::string&) {
    TowerPassController::Purchase(phase, stars);
    return {};
}

// The `give` functions run while the purchase is saved, so they must not wait for anything. The rewards that
// they return fly into the top bar. If a function returns no rewards, a message confirms the purchase.
constexpr GrantLine kGrantLines[] = {
    {"promo.growthfund",
     [](const std::string&) {
         GrowthFundSystem::instance()->OnPurchaseGrowthFundComplete();
         return PurchaseRewards();
     }},
    // The hijack is a game mode. The code calls it the farm mode.
    {"promo.hijack.membership",
     [](const std::string&) {
         FarmModeManager::Instance()->EnrollMembership();
         return PurchaseRewards();
     }},
    // The Outbreak ("est") has different forms, and only one of them has tokens.
    {"est.token.booster",
     [](const std::string& sku) {
         DSystem::instance()->userData->EST_activeTokenBoost = true;
         return PackContents::Give(sku);
     },
     [](const std::string&) { return EventShortTimeController::HasTokens(); }, Space::Event},
    // This boost makes the Outbreak's energy come back faster. The energy is known only after the player has
    // been in the Outbreak in this run of the game (HasBegun).
    {"refillenergy.est",
     [](const std::string& sku) {
         EventShortTimeEnergyController::instance()->OnBoostSuccess();
         return PackContents::Give(sku);
     },
     [](const std::string&) { return EventShortTimeEnergyController::instance()->HasBegun(); }, Space::Event},
    {"subs.7d", [](const std::string&) { return VIPSubscriptionController::OnSubscribed(); }},
    {"promo.dailypass", GiveSeasonPass<PassPremiumType::Premium, EventID::BATTLEPASS_DAILY>},
    {"promo.dailypassplus", GiveSeasonPass<PassPremiumType::Premium_Plus, EventID::BATTLEPASS_DAILY>},
    {"promo.raidpass", GiveSeasonPass<PassPremiumType::Premium, EventID::BATTLEPASS_RAIDBOSS>},
    {"promo.raidpassplus", GiveSeasonPass<PassPremiumType::Premium_Plus, EventID::BATTLEPASS_RAIDBOSS>},
    {"promo.tower.pass", GiveTowerPass<1, 2>},
    {"promo.tower.passplus", GiveTowerPass<1, 3>},
    {"promo.tower.pass.phase2", GiveTowerPass<2, 2>},
    {"promo.tower.passplus.phase2", GiveTowerPass<2, 3>},
    // "elo" stands for the live events other than the Outbreak. Their prizes are handed over on the map, one
    // after the other. `Other` only prevents the message that the purchase is complete.
    {"elo.*",
     [](const std::string& sku) {
         if (!EventLiveOpsController::KnowsProduct(sku)) return PurchaseRewards();
         EventLiveOpsController::ClaimIAP(sku);
         return PurchaseRewards{{PurchaseRewardType::Other, 1}};
     },
     EventLiveOpsController::KnowsProduct, Space::Normal, EventLiveOpsController::WhyProductWaits},
};

const GrantLine* LineOf(std::string_view sku) {
    if (!sku.starts_with(ProductGrants::kPrefix)) return nullptr;
    const auto* line = std::ranges::find_if(kGrantLines, [&](const GrantLine& line) {
        return line.Fits(sku.substr(ProductGrants::kPrefix.size()));
    });
    return line == std::end(kGrantLines) ? nullptr : line;
}

// Adds a price to the money that the player has spent. This counts in whole dollars: 4.99 becomes 5.
void CountSpending(float price) {
    DSystem::instance()->userData->purchasedMoney += static_cast<float>(engine::RoundToEven(price));
}

// Pays what two promotions add to a pack, and returns the sum. One promotion is for the first purchase, and
// the other for a player who has run short of cash or gold.
int PayBonuses(PriceType currency, const std::string& sku, int amount) {
    return BasicPacksFirstPurchaseManager::OnBuyCashGoldPack(currency, sku, amount) +
           BasicPacksPromotionSystem::OnBuyCashGoldPack(currency, sku);
}

// PayMoney is gold, and GameMoney is cash. The next two functions pass `sku` to analytics. `isMuteLog` and
// `spent` stand before it, but have no effect when money is added.
PurchaseRewards GiveGoldPack(const ConfigShopBankItemRecord& pack, const std::string& sku) {
    DSystem& game = *DSystem::instance();
    game.AddPayMoney(pack.itemValue, TradeFeature::ShopIAP, /*isMuteLog=*/false, sku);
    game.isPurchasedGold = true;  // is saved, but nothing depends on it
    CountSpending(pack.price);
    const int bonus = PayBonuses(PriceType::PriceTypePay, sku, pack.itemValue);
    return {{PurchaseRewardType::Gold, pack.itemValue + bonus}};
}

PurchaseRewards GiveCashPack(const ConfigShopBankItemRecord& pack, const std::string& sku) {
    const int cash = IntExtensions::ScaleByProgress(pack.itemValue);  // grows with the won missions
    DSystem::instance()->AddGameMoney(cash, TradeFeature::ShopIAP, /*isMuteLog=*/false, /*spent=*/{}, sku);
    CountSpending(pack.price);
    // The Outbreak has no promotions on cash.
    const bool isInOutbreak = EventShortTimeController::IsInSpecialSpace();
    const int bonus = isInOutbreak ? 0 : PayBonuses(PriceType::PriceTypeGame, sku, cash);
    return {{PurchaseRewardType::Cash, cash + bonus}};
}

}  // namespace

bool ProductGrants::Knows(std::string_view sku) {
    ConfigManager& tables = *ConfigManager::instance();
    return LineOf(sku) || tables.configShopBankGoldItem()->GetConfigBySku(sku) ||
           tables.configShopBankCashItem()->GetConfigBySku(sku) || OneTimeOfferController::OfferOf(sku) ||
           tables.configPromotionPacks()->GetConfigBySku(sku);
}

bool ProductGrants::IsOfEventSpace(std::string_view sku) {
    const GrantLine* line = LineOf(sku);
    return line && line->space == Space::Event;
}

bool ProductGrants::CanGive(const std::string& sku) {
    if (const GrantLine* line = LineOf(sku)) return line->canGive(sku);
    const bool isPack = ConfigManager::instance()->configPromotionPacks()->GetConfigBySku(sku) != nullptr;
    // A pack can be empty: a season's pack of skins has nothing for a player who owns all its skins.
    return !isPack || !PromotionSystem::instance()->GetListPackItems(sku).empty();
}

int ProductGrants::WhyNot(const std::string& sku) {
    const GrantLine* line = LineOf(sku);
    return line ? line->whyNot() : 0;
}

// An order calls this only after CanGive has returned true. Mails and gift codes don't ask first, and may
// contain the name of a product that doesn't exist. Such a call gives nothing.
PurchaseRewards ProductGrants::Give(const std::string& sku) {
    ConfigManager& tables = *ConfigManager::instance();
    if (const GrantLine* line = LineOf(sku)) return line->give(sku);
    if (const auto* gold = tables.configShopBankGoldItem()->GetConfigBySku(sku))
        return GiveGoldPack(*gold, sku);
    if (const auto* cash = tables.configShopBankCashItem()->GetConfigBySku(sku))
        return GiveCashPack(*cash, sku);
    if (OneTimeOfferController::OfferOf(sku)) return OneTimeOfferController::OnPurchaseComplete(sku);
    if (tables.configPromotionPacks()->GetConfigBySku(sku) && CanGive(sku)) return PackContents::Give(sku);
    engine::log::Warning("--> iap: the content of " + sku + " is unknown now");
    return {};
}

}  // namespace Orvale
