#include "shop/promotions/basic_packs_promotion_system.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/shop/config_cash_gold.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/helpers/int_extensions.h"
#include "game/save/stored_value.h"
#include "game/server_config_manager.h"
#include "shop/bank/shop_bank_view.h"
#include "shop/promotions/basic_packs_first_purchase_manager.h"
#include "terms/trade_feature.h"
#include "ui/game_director.h"

namespace Orvale {

namespace {

std::int64_t TicksToMidnight() {  // to the last second before it
    const engine::DateTime now = ServerConfigManager::instance()->Now();
    return std::max<std::int64_t>(engine::TimeSpan::kDay - engine::TimeSpan::kSecond - now.TimeOfDay().ticks,
                                  0);
}

// `end` is a file time of the server's clock. What is stored of a day that is over means nothing.
struct DaysPrice {
    PriceType currency;
    StoredInt isActive, wasActive;
    StoredText end;

    // No day lasts longer than until midnight, whatever a wrong clock has stored.
    std::int64_t TicksLeft() const {
        const auto time = engine::ParseInt<std::int64_t>(end.Get());
        const std::int64_t left = time.value_or(0) - ServerConfigManager::instance()->lServerTime();
        return std::clamp<std::int64_t>(left, 0, TicksToMidnight());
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

int BasicPacksPromotionSystem::BonusOn(PriceType currency, std::string_view sku) {
    const auto* pack = ConfigManager::instance()->configCashGoldPromotion()->GetConfigBySku(sku);
    if (!pack || !IsActive(currency)) return 0;
    return currency == PriceType::PriceTypePay ? pack->additionalResource
                                               : IntExtensions::ScaleByProgress(pack->additionalResource);
}

int BasicPacksPromotionSystem::OnBuyCashGoldPack(PriceType currency, std::string_view sku) {
    if (!IsActive(currency)) return 0;
    const int bonus = BonusOn(currency, sku);
    PriceOf(currency)->isActive.Set(0);
    DSystem& game = *DSystem::instance();
    if (currency == PriceType::PriceTypePay)
        game.AddPayMoney(bonus, TradeFeature::ShopIAP, false, sku);
    else
        game.AddGameMoney(bonus, TradeFeature::ShopIAP, false, {}, sku);
    return bonus;
}

void BasicPacksPromotionSystem::SetCheatRemainingTime(std::int64_t ticks) {
    for (const DaysPrice& price : kDaysPrices) price.SetTicksLeft(ticks);
}

void BasicPacksPromotionSystem::ResetNewDay() { SetCheatRemainingTime(0); }

}  // namespace Orvale
