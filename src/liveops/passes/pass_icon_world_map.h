#pragma once

#include "engine/ui/widgets.h"
#include "shop/map_offers/map_offer_icon.h"
#include "terms/event_id.h"

namespace Orvale {

class NotificationDot;

// The icon of the quest pass or the raid pass at the foot of the map. It shows the player's tier and the time
// that is left of the season.
class PassIconWorldMap : public MapOfferIcon {
    DESCRIBED(MapOfferIcon)
private:
    void OnCreate() override;
    bool CheckActive() override;
    void Refresh() override;
    void OnButtonIconClick() override;

    EventID pass = EventID::BATTLEPASS_DAILY;       // the quest pass, unless the layout names another
    engine::Ref<engine::SceneObject> noConnection;  // shows while the server's time is not known
    engine::Ref<engine::Image> imgProgress;
    engine::Ref<engine::Label> txtEndTime, txtPassTier;  // txtEndTime: the time that is left
    engine::Ref<NotificationDot> notiDot;
};

}  // namespace Orvale
