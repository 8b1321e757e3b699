#pragma once

#include "shop/map_offers/map_offer_icon.h"

// The icons on the map for offers that are no packs.
namespace Orvale {

// Offers the growth fund, but only while one of the icons for packs has no pack to show.
class GrowthFundIconWorldMap : public MapOfferIcon {
    DESCRIBED(MapOfferIcon)
private:
    bool CheckActive() override;
    void OnButtonIconClick() override;
};

// Offers the subscription to players who don't have it.
class VipSubscriptionIconWorldMap : public MapOfferIcon {
    DESCRIBED(MapOfferIcon)
private:
    bool CheckActive() override;
    void OnButtonIconClick() override;
};

}  // namespace Orvale
