#include "shop/money_button.h"

#include <utility>

#include "shop/iap_manager.h"
#include "shop/payment_controller.h"
#include "ui/reward_received_manager.h"

namespace Orvale {

DESCRIBE(MoneyButton, BuyForMoney)

void MoneyButton::Offer(const std::string& newSku, float newPrice, std::function<void()> newOnBought) {
    sku = newSku;
    price = newPrice;
    onBought = std::move(newOnBought);
    isStorePrice = IAPManager::IsInitialized();
    if (!sku.empty()) Button().SetText(PriceText());
}

std::string MoneyButton::PriceText() const {
    return IAPManager::GetLocalizedPricingSymbolAfter(sku, price, /*isRealPrice=*/true);
}

void MoneyButton::OnFrame() {
    const bool canUpdatePrice = !isStorePrice && IAPManager::IsInitialized();
    // Offers the same product again, so that the text becomes the store's own price.
    if (!sku.empty() && canUpdatePrice) Offer(sku, price, std::move(onBought));
}

void MoneyButton::BuyForMoney() {
    if (sku.empty()) return;
    const auto showGoods = [button = engine::Ref(Object()), customShow = onBought] {
        if (customShow)
            customShow();
        else
            ShowGoodsFrom(button);
    };
    PaymentController::purchaseItemClick(sku, price, showGoods);
}

void MoneyButton::ShowGoodsFrom(const engine::Ref<engine::SceneObject>& place) {
    // If `place` has been destroyed, the goods come from the lower left corner of the screen.
    const engine::Vec3 from = place ? place->Position() : engine::Vec3();
    RewardReceivedManager::instance()->ShowLastPurchaseReward(/*cashFrom=*/from, /*goldFrom=*/from);
}

}  // namespace Orvale
