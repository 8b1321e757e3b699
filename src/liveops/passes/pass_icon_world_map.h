#pragma once

#include "engine/ui/widgets.h"
#include "shop/map_offers/map_offer_icon.h"
#include "terms/event_id.h"

namespace Orvale {

class NotificationDot;

// A season's pass at the foot of the map: how far he is, and how long it still runs.
class PassIconWorldMap : public MapOfferIcon {
    DESCRIBED(MapOfferIcon)
private:
    void OnCreate() override;
    bool CheckActive() override;
    void Refresh() override;
    void OnButtonIconClick() override;

    EventID pass = EventID::BATTLEPASS_DAILY;
    engine::Ref<engine::SceneObject> noConnection;
    engine::Ref<engine::Image> imgProgress;
    engine::Ref<engine::Label> txtEndTime, txtPassTier;
    engine::Ref<NotificationDot> notiDot;
};

}  // namespace Orvale
