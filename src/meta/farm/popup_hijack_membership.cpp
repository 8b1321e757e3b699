#include "meta/farm/popup_hijack_membership.h"

#include "config/config_manager.h"
#include "config/tables/shop/config_promotion_packs.h"
#include "game/helpers/game_text.h"
#include "meta/farm/farm_card.h"
#include "meta/farm/farm_mode_manager.h"
#include "shop/iap_manager.h"
#include "shop/payment_controller.h"
#include "terms/shared_text.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(PopupHijackMembership, txtExpire, txtBenefitBonusCash, btnPurchase, OnEnrollMembershipClick,
         OnExitClick)

namespace {

constexpr int kMoreCashText = 102370, kEndsInText = 102364;
constexpr float kUsualMembershipPrice = 4.99f;  // dollars; for a missing row in the table of packs

}  // namespace

const ConfigPromotionPacksRecord* PopupHijackMembership::ConfigHijackMembership() {
    return ConfigManager::instance()->configPromotionPacks()->GetConfigBySku(SKU_MEMBERSHIP_HIJACK);
}

float PopupHijackMembership::MembershipPrice() {
    const auto* pack = ConfigHijackMembership();
    return pack ? pack->priceDisplay : kUsualMembershipPrice;
}

void PopupHijackMembership::PreRender() {
    txtBenefitBonusCash->SetTextId(kMoreCashText);
    SetStatusMembership();
}

void PopupHijackMembership::SetStatusMembership() {
    const bool isMember = FarmModeManager::Instance()->MembershipRemainTime().has_value();
    txtExpire->SetActive(isMember);
    btnPurchase->SetInteractable(!isMember);
    if (isMember)
        btnPurchase->SetText(DUtil::GetString(SharedText::kActive));
    else  // shows the store's price, or MembershipPrice while the store has told none
        btnPurchase->SetText(IAPManager::GetLocalizedPricingSymbolAfter(
            SKU_MEMBERSHIP_HIJACK, MembershipPrice(), /*isRealPrice=*/true));
}

void PopupHijackMembership::OnFrame() {
    const auto left = FarmModeManager::Instance()->MembershipRemainTime();
    // If the label no longer fits, the membership has just begun or ended.
    if (left.has_value() != txtExpire->Object().IsActiveSelf()) SetStatusMembership();
    if (left)
        txtExpire->SetText("{0} <color=#78FF62>{1}d {2}:{3}:{4}</color>", DUtil::GetString(kEndsInText),
                           left->Days(), left->Hours(), left->Minutes(), left->Seconds());
}

// Nothing has to be done after the purchase: OnFrame notices the membership, and so does the hijack's card.
void PopupHijackMembership::OnEnrollMembershipClick() {
    if (FarmModeManager::Instance()->MembershipRemainTime()) return;
    PaymentController::purchaseItemClick(SKU_MEMBERSHIP_HIJACK, MembershipPrice());
}

void PopupHijackMembership::OnExitClick() {
    FarmCard::OnClickClosePopupBuyHijackMembership();  // only plays a sound
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

}  // namespace Orvale
