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

std::int64_t TicksToMidnight() {  // until 23:59:59 by the server's clock
    const engine::DateTime now = ServerConfigManager::instance()->Now();
    return std::max<std::int64_t>(engine::TimeSpan::kDay - engine::TimeSpan::kSecond - now.TimeOfDay().ticks,
                                  0);
}

// The saved state of the promotion for cash (PriceTypeGame) or for gold (PriceTypePay). Both flags count only
// until `end`. So nothing has to reset them on the next day. With Space::Normal, the Outbreak (an event with
// a campaign of its own) uses the same values as the normal game.
struct MoneyPromotion {
    PriceType currency;
    StoredInt isActive;
    StoredInt wasActive;  // whether the promotion has begun today; a purchase doesn't clear this flag
    StoredText end;       // ticks since 1601 by the server's clock

    // An end after midnight was stored by a wrong clock, so it is cut to midnight.
    std::int64_t TicksLeft() const {
        const auto time = engine::ParseInt<std::int64_t>(end.Get());
        const std::int64_t left = time.value_or(0) - ServerConfigManager::instance()->lServerTime();
        return std::clamp<std::int64_t>(left, 0, TicksToMidnight());
    }
    void SetTicksLeft(std::int64_t ticks) const {
        end.Set(std::to_string(ServerConfigManager::instance()->lServerTime() + ticks));
    }
};
constexpr MoneyPromotion kMoneyPromotions[] = {{PriceType::PriceTypeGame,
                                                {{"cash_pack_promotion_IsActive", Space::Normal}},
                                                {{"cash_pack_promotion_ActiveOnceToday", Space::Normal}},
                                                {{"cash_pack_promotion_EndTime", Space::Normal}}},
                                               {PriceType::PriceTypePay,
                                                {{"gold_pack_promotion_IsActive", Space::Normal}},
                                                {{"gold_pack_promotion_ActiveOnceToday", Space::Normal}},
                                                {{"gold_pack_promotion_EndTime", Space::Normal}}}};

const MoneyPromotion* PromotionOf(PriceType currency) {
    const auto* promotion = std::ranges::find(kMoneyPromotions, currency, &MoneyPromotion::currency);
    return promotion == std::end(kMoneyPromotions) ? nullptr : promotion;
}

}  // namespace

void BasicPacksPromotionSystem::CheckActivePack(PriceType currency) {
    const MoneyPromotion* promotion = PromotionOf(currency);
    if (!promotion || BasicPacksFirstPurchaseManager::IsActive(currency)) return;
    const bool hasBegunToday = promotion->TicksLeft() > 0 && promotion->wasActive.Get();
    if (hasBegunToday) return;
    promotion->isActive.Set(1);
    promotion->wasActive.Set(1);
    promotion->SetTicksLeft(TicksToMidnight());
    GameDirector::Events().HandleEvent(ShopBankActionUIEvent{});  // an open shop then shows the promotion
}

bool BasicPacksPromotionSystem::IsActive(PriceType currency) {
    const MoneyPromotion* promotion = PromotionOf(currency);
    return promotion && promotion->isActive.Get() && promotion->TicksLeft() > 0;
}

std::int64_t BasicPacksPromotionSystem::RemainingTime(PriceType currency) {
    const MoneyPromotion* promotion = PromotionOf(currency);
    return promotion ? promotion->TicksLeft() : -1;
}

int BasicPacksPromotionSystem::BonusOn(PriceType currency, std::string_view sku) {
    const auto* pack = ConfigManager::instance()->configCashGoldPromotion()->GetConfigBySku(sku);
    if (!pack || !IsActive(currency)) return 0;
    // The table contains final amounts of gold. Cash grows with the missions that the player has won.
    return currency == PriceType::PriceTypePay ? pack->additionalResource
                                               : IntExtensions::ScaleByProgress(pack->additionalResource);
}

int BasicPacksPromotionSystem::OnBuyCashGoldPack(PriceType currency, std::string_view sku) {
    if (!IsActive(currency)) return 0;
    const int bonus = BonusOn(currency, sku);
    PromotionOf(currency)->isActive.Set(0);
    DSystem& game = *DSystem::instance();
    // `spent` is a callback for payments, so it has no use here.
    if (currency == PriceType::PriceTypePay)
        game.AddPayMoney(bonus, TradeFeature::ShopIAP, /*isMuteLog, ignored=*/false, sku);
    else
        game.AddGameMoney(bonus, TradeFeature::ShopIAP, /*isMuteLog, ignored=*/false, /*spent=*/{}, sku);
    return bonus;
}

void BasicPacksPromotionSystem::SetCheatRemainingTime(std::int64_t ticks) {
    for (const MoneyPromotion& promotion : kMoneyPromotions) promotion.SetTicksLeft(ticks);
}

// When no time is left, `wasActive` doesn't count any more. So the promotions can begin once more today.
void BasicPacksPromotionSystem::ResetNewDay() { SetCheatRemainingTime(0); }

}  // namespace Orvale
