#include "shop/money_button.h"

#include <utility>

#include "shop/iap_manager.h"
#include "shop/payment_controller.h"
#include "ui/reward_received_manager.h"

namespace Orvale {

DESCRIBE(MoneyButton, BuyForMoney)

void MoneyButton::Offer(const std::string& offered, float asked, std::function<void()> then) {
    sku = offered;
    price = asked;
    onBought = std::move(then);
    isStorePrice = IAPManager::IsInitialized();
    if (!sku.empty()) Button().SetText(PriceText());
}

std::string MoneyButton::PriceText() const {
    return IAPManager::GetLocalizedPricingSymbolAfter(sku, price, true);
}

void MoneyButton::OnFrame() {
    if (!sku.empty() && !isStorePrice && IAPManager::IsInitialized()) Offer(sku, price, std::move(onBought));
}

void MoneyButton::BuyForMoney() {
    if (sku.empty()) return;
    const auto show = [place = engine::Ref(Object()), then = onBought] {
        then ? then() : ShowGoodsFrom(place);
    };
    PaymentController::purchaseItemClick(sku, price, show);
}

void MoneyButton::ShowGoodsFrom(const engine::Ref<engine::SceneObject>& place) {
    const engine::Vec3 from = place ? place->Position() : engine::Vec3();
    RewardReceivedManager::instance()->ShowLastPurchaseReward(from, from);
}

}  // namespace Orvale
