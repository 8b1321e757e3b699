#pragma once

#include <functional>
#include <string>

#include "engine/ui/button.h"

namespace Orvale {

// A button that sells a product for real money. Its text is the price: first that of the game's tables, and
// as soon as the store is connected, the store's own price in the player's currency.
//
// Put the button into the screen's template with "use": "MoneyButton", and say in the code what it sells:
//     btnBuy->Offer(sku, 4.99f, [this] { ShowGoods(); });
class MoneyButton : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Says what the button sells. `price` is in dollars. `onBought` runs when the player has received the
    // goods. It may show them, but must not give him anything. Without `onBought`, the goods fly from the
    // button into the top bar. If the purchase ends only after a restart of the game, `onBought` doesn't run.
    void Offer(const std::string& sku, float price, std::function<void()> onBought = {});
    void BuyForMoney();  // does the same as a tap on the button
    // Lets the goods of the last purchase fly from `place` into the top bar.
    static void ShowGoodsFrom(const engine::Ref<engine::SceneObject>& place);

    std::string PriceText() const;  // the price that the button shows, such as "$4.99"
    engine::Button& Button() const { return *Get<engine::Button>(); }

private:
    void OnFrame() override;

    std::string sku;  // empty while the button sells nothing for real money; then its text doesn't change
    float price = 0;
    std::function<void()> onBought;
    bool isStorePrice = false;  // whether the text already shows the store's own price
};

}  // namespace Orvale
