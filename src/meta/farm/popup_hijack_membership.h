#pragma once

#include "core/product_name.h"
#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

struct ConfigPromotionPacksRecord;

// Tells what a membership for the hijack gives (see FarmModeManager), and sells the membership. Members see
// how long their membership still runs.
class PopupHijackMembership : public View {
    DESCRIBED(View)
public:
    static constexpr auto SKU_MEMBERSHIP_HIJACK = PRODUCT("promo.hijack.membership");

    void PreRender() override;
    void SetStatusMembership();  // shows either the price or that the player is a member

private:
    // The membership's row in the table of packs, or null.
    static const ConfigPromotionPacksRecord* ConfigHijackMembership();
    // In dollars. The player sees this price until the store has told the one in his currency.
    static float MembershipPrice();
    void OnFrame() override;
    void OnEnrollMembershipClick();
    void OnExitClick();

    engine::Ref<engine::Label> txtExpire, txtBenefitBonusCash;
    engine::Ref<engine::Button> btnPurchase;  // the button's text is the price, or "Active" for a member
};

}  // namespace Orvale
