#include "shop/payment_controller.h"

#include "game/helpers/c_debug.h"
#include "game/helpers/game_text.h"
#include "ui/d_message_box.h"

namespace Orvale {

void PaymentController::ApplyPurchase(const std::string& sku) { CDebug::Warning("Unknown product " + sku); }

void PaymentController::purchaseItemClick(const std::string&, float, std::function<void()>) {
    constexpr int kNoticeText = 5178, kStoreNotReadyText = 28501;
    DMessageBox::instance()->ShowNotice(DUtil::GetString(kNoticeText), DUtil::GetString(kStoreNotReadyText));
}

}  // namespace Orvale
