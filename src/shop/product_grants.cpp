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
    std::string_view product;  // without the prefix; "pass.*" stands for all that begin with "pass."
    PurchaseRewards (*give)(const std::string& sku);
    bool (*canGive)(const std::string& sku) = [](const std::string&) {
        return true;
    };                            // else the order waits
    Space space = Space::Normal;  // where it counts, and may be granted
    int (*whyNot)() = [] { return 0; };

    bool Fits(std::string_view word) const {
        return product.ends_with('*') ? word.starts_with(product.substr(0, product.size() - 1))
                                      : word == product;
    }
};

template <PassPremiumType type, EventID pass>
PurchaseRewards GiveSeasonPass(const std::string&) {
    PassSystem::instance()->BuyPass(type, pass);
    return {};
}

template <int phase, int stars>
PurchaseRewards GiveTowerPass(const std::string&) {
    TowerPassController::Purchase(phase, stars);
    return {};
}

// Each runs within the step that saves the purchase, and may not wait for anything. What it returns flies
// into the top bar; nothing: a notice says that the purchase is done.
constexpr GrantLine kGrantLines[] = {
    {"promo.growthfund",
     [](const std::string&) {
         GrowthFundSystem::instance()->OnPurchaseGrowthFundComplete();
         return PurchaseRewards();
     }},
    {"promo.hijack.membership",
     [](const std::string&) {
         FarmModeManager::Instance()->EnrollMembership();
         return PurchaseRewards();
     }},
    {"est.token.booster",
     [](const std::string& sku) {
         DSystem::instance()->userData->EST_activeTokenBoost = true;
         return PackContents::Give(sku);
     },
     [](const std::string&) { return EventShortTimeController::HasTokens(); }, Space::Event},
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

void CountSpending(float price) {
    DSystem::instance()->userData->purchasedMoney += static_cast<float>(engine::RoundToEven(price));
}

int BonusesOn(PriceType currency, const std::string& sku, int amount) {
    return BasicPacksFirstPurchaseManager::OnBuyCashGoldPack(currency, sku, amount) +
           BasicPacksPromotionSystem::OnBuyCashGoldPack(currency, sku);
}

PurchaseRewards GiveGoldPack(const ConfigShopBankItemRecord& pack, const std::string& sku) {
    DSystem& game = *DSystem::instance();
    game.AddPayMoney(pack.itemValue, TradeFeature::ShopIAP, false, sku);
    game.isPurchasedGold = true;
    CountSpending(pack.price);
    const int bonus = BonusesOn(PriceType::PriceTypePay, sku, pack.itemValue);
    return {{PurchaseRewardType::Gold, pack.itemValue + bonus}};
}

PurchaseRewards GiveCashPack(const ConfigShopBankItemRecord& pack, const std::string& sku) {
    const int cash = IntExtensions::ScaleByProgress(pack.itemValue);
    DSystem::instance()->AddGameMoney(cash, TradeFeature::ShopIAP, false, {}, sku);
    CountSpending(pack.price);
    const int bonus =
        EventShortTimeController::IsInSpecialSpace() ? 0 : BonusesOn(PriceType::PriceTypeGame, sku, cash);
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
    return !ConfigManager::instance()->configPromotionPacks()->GetConfigBySku(sku) ||
           // A season's pack of skins is empty for who has them all.
           !PromotionSystem::instance()->GetListPackItems(sku).empty();
}

int ProductGrants::WhyNot(const std::string& sku) {
    const GrantLine* line = LineOf(sku);
    return line ? line->whyNot() : 0;
}

// Orders wait until it can be given. Mails and gift codes don't, and may name anything: then nothing happens.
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
