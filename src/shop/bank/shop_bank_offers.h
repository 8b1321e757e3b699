#pragma once

#include <string_view>

#include "engine/ui/widgets.h"
#include "shop/packs/promotion_packs_content_item.h"

namespace Orvale {

// The store's packs, side by side.
class ShopBankOffers : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool Show();  // false when nothing is on offer
    void BringIntoView(std::string_view sku);

private:
    engine::ListOf<PromotionPacksContentItem> lst_PromotionItem;
    engine::Ref<engine::ScrollView> row_ScrollRect;
};

}  // namespace Orvale
