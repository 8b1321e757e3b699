#pragma once

#include "shop/bank/shop_bank_item.h"
#include "ui/parts/item_reward.h"

namespace Orvale {

// A pack as a cell of the store, with its pictures and rewards. The store shows packs as pages.
class ShopBankIconOffer : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const std::string& sprite);

    engine::Ref<engine::Image> img_IconOffer;
};

class ShopBankItemOffer : public ShopBankItem {
    DESCRIBED(ShopBankItem)
public:
    void Init(const ShopBankItemData& data) override;
    void OnSetItemStatus(ShopBankItemStatus status);

    engine::ListOf<ShopBankIconOffer> iconOffer;
    engine::ListOf<ItemReward> itemReward;

private:
    engine::Ref<engine::Label> txt_ItemValue, txt_Desc;
};

}  // namespace Orvale
