#pragma once

#include "core/product_name.h"
#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

struct ConfigPromotionPacksRecord;

// What the farm mode's membership gives, and its price or the time that is left of it.
class PopupHijackMembership : public View {
    DESCRIBED(View)
public:
    static constexpr auto SKU_MEMBERSHIP_HIJACK = PRODUCT("promo.hijack.membership");

    void PreRender() override;
    void SetStatusMembership();

private:
    static const ConfigPromotionPacksRecord* ConfigHijackMembership();
    static float MembershipPrice();  // while the store names none
    void OnFrame() override;
    void OnEnrollMembershipClick();
    void OnExitClick();

    engine::Ref<engine::Label> txtExpire, txtBenefitBonusCash;
    engine::Ref<engine::Button> btnPurchase;  // its text is the price
};

}  // namespace Orvale
