#include "shop/promotions/basic_packs_promotion_system.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/shop/config_cash_gold.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/helpers/int_extensions.h"
#include "game/save/stored_value.h"
#include "shop/bank/shop_bank_view.h"
#include "shop/promotions/basic_packs_first_purchase_manager.h"
#include "shop/server_config_manager.h"
#include "terms/trade_feature.h"
#include "ui/game_director.h"

namespace Orvale {

namespace {

// `end` is a file time of the server's clock. What is stored of a day that is over means nothing.
struct DaysPrice {
    PriceType currency;
    StoredInt isActive, wasActive;
    StoredText end;

    std::int64_t TicksLeft() const {
        const auto time = engine::ParseInt<std::int64_t>(end.Get());
        return std::max<std::int64_t>(time.value_or(0) - ServerConfigManager::instance()->lServerTime(), 0);
    }
    void SetTicksLeft(std::int64_t ticks) const {
        end.Set(std::to_string(ServerConfigManager::instance()->lServerTime() + ticks));
    }
};
constexpr DaysPrice kDaysPrices[] = {{PriceType::PriceTypeGame,
                                      {{"cash_pack_promotion_IsActive", Space::Normal}},
                                      {{"cash_pack_promotion_ActiveOnceToday", Space::Normal}},
                                      {{"cash_pack_promotion_EndTime", Space::Normal}}},
                                     {PriceType::PriceTypePay,
                                      {{"gold_pack_promotion_IsActive", Space::Normal}},
                                      {{"gold_pack_promotion_ActiveOnceToday", Space::Normal}},
                                      {{"gold_pack_promotion_EndTime", Space::Normal}}}};

const DaysPrice* PriceOf(PriceType currency) {
    const auto* price = std::ranges::find(kDaysPrices, currency, &DaysPrice::currency);
    return price == std::end(kDaysPrices) ? nullptr : price;
}

std::int64_t TicksToMidnight() {
    const engine::DateTime now = ServerConfigManager::instance()->Now();
    return engine::TimeSpan::kDay - engine::TimeSpan::kSecond - now.TimeOfDay().ticks;
}

}  // namespace

void BasicPacksPromotionSystem::CheckActivePack(PriceType currency) {
    const DaysPrice* price = PriceOf(currency);
    if (!price || BasicPacksFirstPurchaseManager::IsActive(currency) ||
        (price->TicksLeft() > 0 && price->wasActive.Get()))
        return;
    price->isActive.Set(1);
    price->wasActive.Set(1);
    price->SetTicksLeft(TicksToMidnight());
    GameDirector::Events().HandleEvent(ShopBankActionUIEvent{});  // an open store shows it
}

bool BasicPacksPromotionSystem::IsActive(PriceType currency) {
    const DaysPrice* price = PriceOf(currency);
    return price && price->isActive.Get() && price->TicksLeft() > 0;
}

std::int64_t BasicPacksPromotionSystem::RemainingTime(PriceType currency) {
    const DaysPrice* price = PriceOf(currency);
    return price ? price->TicksLeft() : -1;
}

int BasicPacksPromotionSystem::OnBuyCashGoldPack(PriceType currency, std::string_view sku) {
    if (!IsActive(currency)) return 0;
    PriceOf(currency)->isActive.Set(0);
    const auto* pack = ConfigManager::instance()->configCashGoldPromotion()->GetConfigBySku(sku);
    if (!pack) return 0;
    DSystem& game = *DSystem::instance();
    if (currency == PriceType::PriceTypePay) {
        game.AddPayMoney(pack->additionalResource, TradeFeature::ShopIAP, false, sku);
        return pack->additionalResource;
    }
    const int cash = IntExtensions::ScaleByProgress(pack->additionalResource);
    game.AddGameMoney(cash, TradeFeature::ShopIAP, false, {}, sku);
    return cash;
}

void BasicPacksPromotionSystem::SetCheatRemainingTime(std::int64_t ticks) {
    for (const DaysPrice& price : kDaysPrices) price.SetTicksLeft(ticks);
}

void BasicPacksPromotionSystem::ResetNewDay() { SetCheatRemainingTime(0); }

}  // namespace Orvale
