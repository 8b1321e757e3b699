#pragma once

#include "shop/map_offers/map_offer_icon.h"

// What the map offers beside packs.
namespace Orvale {

// While there is room beside the packs.
class GrowthFundIconWorldMap : public MapOfferIcon {
    DESCRIBED(MapOfferIcon)
private:
    bool CheckActive() override;
    void OnButtonIconClick() override;
};

class VipSubscriptionIconWorldMap : public MapOfferIcon {
    DESCRIBED(MapOfferIcon)
private:
    bool CheckActive() override;
    void OnButtonIconClick() override;
};

}  // namespace Orvale
