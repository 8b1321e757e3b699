#pragma once

#include "shop/bank/shop_bank_item.h"
#include "terms/price_type.h"

namespace Orvale {

// A banner above the smallest pack of cash and the smallest pack of gold. It announces extra money, either
// because the player's first purchase is doubled, or because packs bring more today. In the second case the
// banner also shows how much time is left.
class ShopBankCashGoldPromotion : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class OfferType { FirtPurchase, Promotion };     // FirtPurchase: the first purchase
    void Init(PriceType priceType, OfferType offerType);  // shows the banner; `priceType` is cash or gold

private:
    engine::Ref<engine::Label> _txtTitle, _txtRemainingTime;
    engine::Ref<engine::SceneObject> _objClock;
};

// A cell that sells cash or gold for real money, or cash for gold.
class ShopBankItemCashGold : public ShopBankItem {
    DESCRIBED(ShopBankItem)
public:
    void Init(const ShopBankItemData& data) override;

private:
    void OnClickBuy() override;
    bool IsForGold() const;      // whether the player pays with gold (not whether he gets gold)
    PriceType Currency() const;  // what a pack for real money contains: cash or gold
    int Amount() const;          // how much cash or gold the player gets, without a bonus
    void ShowPrice();
    void ShowBonus();  // also shows or hides the banner

    // The amount, two texts from the table (`bannerDesc`, `specialDesc`), and the bonus, such as "+500".
    engine::Ref<engine::Label> txt_ItemValue, txt_Banner_Value, txt_SpecialDesc,
        _txtCashGoldPromotionAddtionalResource;
    engine::Ref<ShopBankCashGoldPromotion> _cashGoldPromotion;
};

}  // namespace Orvale
