#pragma once

#include <string_view>

#include "engine/ui/widgets.h"
#include "shop/packs/promotion_packs_content_item.h"

namespace Orvale {

// The block of the shop with the packs that are on offer now, side by side.
class ShopBankOffers : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool Show();                               // fills the block; false if there is no pack for this player
    void BringIntoView(std::string_view sku);  // scrolls sideways to this pack

private:
    engine::ListOf<PromotionPacksContentItem> lst_PromotionItem;
    engine::Ref<engine::ScrollView> row_ScrollRect;
};

}  // namespace Orvale
