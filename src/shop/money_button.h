#pragma once

#include <functional>
#include <string>

#include "engine/ui/button.h"

namespace Orvale {

// Sells a product for real money. Its text is the price: the table's, until the store has told its own.
//
//     "use": "MoneyButton"        btnBuy->Offer(sku, 4.99f, [this] { ShowGoods(); });
class MoneyButton : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // When he has the goods, `onBought` shows them; without it they fly from the button into the top bar. It
    // doesn't run for a purchase that ends in another run.
    void Offer(const std::string& sku, float price, std::function<void()> onBought = {});
    void BuyForMoney();  // as a tap does
    static void ShowGoodsFrom(const engine::Ref<engine::SceneObject>& place);

    std::string PriceText() const;
    engine::Button& Button() const { return *Get<engine::Button>(); }

private:
    void OnFrame() override;

    std::string sku;  // empty: its text is its owner's
    float price = 0;
    std::function<void()> onBought;
    bool isStorePrice = false;
};

}  // namespace Orvale
