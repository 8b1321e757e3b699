#include "shop/gold_exchange.h"

#include "config/tables/shop/config_shop_bank_item.h"
#include "engine/math/numbers.h"
#include "game/d_system.h"
#include "game/helpers/int_extensions.h"
#include "game/trade.h"

namespace Orvale {

int GoldExchange::CashOf(const ConfigShopBankItemRecord& item) {
    return IntExtensions::ScaleByProgress(item.itemValue);  // grows with the won missions
}

bool GoldExchange::Buy(const ConfigShopBankItemRecord& item) {
    // Analytics count the exchange as ShopIAP, like purchases for real money.
    return Trade{.price = Price::Gold(engine::ToInt(item.price)), .reason = TradeFeature::ShopIAP}.Make(
        [&] { DSystem::instance()->AddGameMoney(CashOf(item), TradeFeature::ShopIAP); });
}

}  // namespace Orvale
