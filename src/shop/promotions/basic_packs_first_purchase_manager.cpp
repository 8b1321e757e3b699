#include "shop/promotions/basic_packs_first_purchase_manager.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/shop/config_cash_gold.h"
#include "config/tables/shop/config_sku.h"
#include "engine/math/numbers.h"
#include "game/d_system.h"
#include "game/helpers/float_extensions.h"
#include "game/user_data.h"
#include "terms/trade_feature.h"

namespace Orvale {

namespace {

// `currency` is PriceTypeGame for cash, or PriceTypePay for gold.
std::vector<CashGoldFirstPurchaseRecord*> PacksOf(PriceType currency) {
    return ConfigManager::instance()->configCashGoldFirstPurchase()->FindAll(
        [&](const auto& pack) { return pack.priceType == static_cast<int>(currency); });
}

// A product that is missing in the table of products counts as bought once. This ends the bonus of its
// currency.
int TimesBought(std::string_view sku) {
    const ConfigSKURecord* product = ConfigManager::instance()->configSKU()->GetRecordBySKU(sku);
    if (!product) return 1;
    // `boughtSKUIDs` contains how often the player has bought each product.
    const int* times = DSystem::instance()->userData->boughtSKUIDs.Find(product->id);
    return times ? *times : 0;
}

int BonusOf(const CashGoldFirstPurchaseRecord& pack, int value) {
    const float bonus = pack.additionalResource * static_cast<float>(value);  // 1 doubles the pack
    const bool isCash = pack.priceType == static_cast<int>(PriceType::PriceTypeGame);
    // Cash is rounded to thousands. Gold is not.
    return engine::ToInt(isCash ? FloatExtensions::RoundToK(bonus) : bonus);
}

}  // namespace

int BasicPacksFirstPurchaseManager::BonusOn(PriceType currency, std::string_view sku, int value) {
    const auto packs = PacksOf(currency);
    const auto pack = std::ranges::find(packs, sku, &CashGoldFirstPurchaseRecord::sku);
    return pack != packs.end() && IsActive(currency) ? BonusOf(**pack, value) : 0;
}

bool BasicPacksFirstPurchaseManager::IsActive(PriceType currency) {
    const auto packs = PacksOf(currency);
    return !packs.empty() &&
           std::ranges::all_of(packs, [](const auto* pack) { return !TimesBought(pack->sku); });
}

int BasicPacksFirstPurchaseManager::OnBuyCashGoldPack(PriceType currency, std::string_view sku, int value) {
    const auto packs = PacksOf(currency);
    const auto bought = std::ranges::find(packs, sku, &CashGoldFirstPurchaseRecord::sku);
    // TimesBought already includes this purchase. So this is the player's first purchase if he has bought
    // this pack once and all other packs never.
    const bool isFirst = std::ranges::all_of(
        packs, [&](const auto* pack) { return TimesBought(pack->sku) == (pack->sku == sku ? 1 : 0); });
    if (bought == packs.end() || !isFirst) return 0;
    const int bonus = BonusOf(**bought, value);
    DSystem& game = *DSystem::instance();
    // `spent` is a callback for payments, so it has no use here.
    if (currency == PriceType::PriceTypePay)
        game.AddPayMoney(bonus, TradeFeature::ShopIAP, /*isMuteLog, ignored=*/false, sku);
    else
        game.AddGameMoney(bonus, TradeFeature::ShopIAP, /*isMuteLog, ignored=*/false, /*spent=*/{}, sku);
    return bonus;
}

}  // namespace Orvale
