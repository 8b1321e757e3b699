#include "shop/bank/shop_bank_offers.h"

#include <algorithm>

#include "shop/promotions/promotion_system.h"
#include "terms/trade_feature.h"

namespace Orvale {

DESCRIBE(ShopBankOffers, lst_PromotionItem, row_ScrollRect)

bool ShopBankOffers::Show() {
    lst_PromotionItem.Show(PromotionSystem::instance()->GetLivePromos(),
                           [](PromotionPacksContentItem& page, const ConfigPromotionPacksRecord* pack) {
                               page.Init(pack->sku, TradeFeature::ShopIAP);
                           });
    // A page (the view of one pack) hides itself if its pack has nothing for this player.
    bool hasAny = false;
    for (int i = 0; i < lst_PromotionItem.Count(); ++i)
        hasAny |= lst_PromotionItem[i].Object().IsActiveSelf();
    return hasAny;
}

void ShopBankOffers::BringIntoView(std::string_view sku) {
    constexpr float kSeconds = 0.25f;
    for (int i = 0; i < lst_PromotionItem.Count(); ++i)
        if (lst_PromotionItem[i].Current_SKU() == sku)
            row_ScrollRect->ScrollTo(*lst_PromotionItem[i].Get<engine::Box>(), kSeconds).Unscaled();
}

}  // namespace Orvale
