#include "shop/map_offers/offer_icons.h"

#include "shop/growth_fund_system.h"
#include "shop/map_offers/offer_icon_group.h"
#include "shop/offer_popups.h"
#include "shop/vip_subscription_controller.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

DESCRIBE(GrowthFundIconWorldMap)
DESCRIBE(VipSubscriptionIconWorldMap)

bool GrowthFundIconWorldMap::CheckActive() {
    return GrowthFundSystem::instance()->UnlockedGrowthFund() &&
           !GrowthFundSystem::purchased_growthfund.Get() && OfferIconGroup::Instance->HasFreePlace();
}

void GrowthFundIconWorldMap::OnButtonIconClick() {
    OfferPopups::Show(OfferPopups::Name::GROWTH_FUND, Popup_GrowthFundView::DescribedType());
}

bool VipSubscriptionIconWorldMap::CheckActive() {
    return VIPSubscriptionController::IsUnlock() && !VIPSubscriptionController::IsActive();
}

void VipSubscriptionIconWorldMap::OnButtonIconClick() {
    OfferPopups::Show(OfferPopups::Name::VIPSUBSCRIPTION, Popup_VipSubscriptionView::DescribedType());
}

}  // namespace Orvale
