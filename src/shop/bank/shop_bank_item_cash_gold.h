#pragma once

#include "shop/bank/shop_bank_item.h"
#include "terms/price_type.h"

namespace Orvale {

// Over the smallest pack of cash and of gold: that the first purchase is doubled, or how long the day's price
// holds.
class ShopBankCashGoldPromotion : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class OfferType { FirtPurchase, Promotion };
    void Init(PriceType priceType, OfferType offerType);

private:
    engine::Ref<engine::Label> _txtTitle, _txtRemainingTime;
    engine::Ref<engine::SceneObject> _objClock;
};

// A pack of cash or gold, or cash for gold.
class ShopBankItemCashGold : public ShopBankItem {
    DESCRIBED(ShopBankItem)
public:
    void Init(const ShopBankItemData& data) override;

private:
    void OnClickBuy() override;
    bool IsForGold() const;
    PriceType Currency() const;
    int Amount() const;
    void ShowPrice();
    void ShowBonus();

    engine::Ref<engine::Label> txt_ItemValue, txt_Banner_Value, txt_SpecialDesc,
        _txtCashGoldPromotionAddtionalResource;
    engine::Ref<ShopBankCashGoldPromotion> _cashGoldPromotion;
};

}  // namespace Orvale
