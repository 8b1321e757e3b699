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

std::vector<CashGoldFirstPurchaseRecord*> PacksOf(PriceType currency) {
    return ConfigManager::instance()->configCashGoldFirstPurchase()->FindAll(
        [&](const auto& pack) { return pack.priceType == static_cast<int>(currency); });
}

// A product that the store doesn't know counts as bought: it can't be the first one any more.
int TimesBought(std::string_view sku) {
    const ConfigSKURecord* product = ConfigManager::instance()->configSKU()->GetRecordBySKU(sku);
    if (!product) return 1;
    const int* times = DSystem::instance()->userData->boughtSKUIDs.Find(product->id);
    return times ? *times : 0;
}

int BonusOf(const CashGoldFirstPurchaseRecord& pack, int value) {
    const float bonus = pack.additionalResource * static_cast<float>(value);
    const bool isCash = pack.priceType == static_cast<int>(PriceType::PriceTypeGame);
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
    const bool isFirst = std::ranges::all_of(
        packs, [&](const auto* pack) { return TimesBought(pack->sku) == (pack->sku == sku ? 1 : 0); });
    if (bought == packs.end() || !isFirst) return 0;
    const int bonus = BonusOf(**bought, value);
    DSystem& game = *DSystem::instance();
    if (currency == PriceType::PriceTypePay)
        game.AddPayMoney(bonus, TradeFeature::ShopIAP, false, sku);
    else
        game.AddGameMoney(bonus, TradeFeature::ShopIAP, false, {}, sku);
    return bonus;
}

}  // namespace Orvale
