/*
 * Shows the time left to exchange an event's items, and hides the icon and marks the event
 * inactive once that time has passed.
 */
#include "unused/ui/screens/map/event_icon_on_map_ctrl.h"

#include "game/helpers/durations.h"
#include "game/server_config_manager.h"

namespace Orvale {

DESCRIBE(EventIconOnMapCtrl, spriteRenderer, labTime)

void EventIconOnMapCtrl::OnFrame() {
    if (!eventData || !eventData->isActive) return;
    const std::int64_t remaining =
        eventData->endDateExchangingItem.ToFileTime() - ServerConfigManager::instance()->lServerTime();
    labTime->SetText(DUtil::TimeToString(remaining));
    // At exactly zero the icon still stands.
    if (remaining >= 0) return;
    eventData->isActive = false;
    Object().SetActive(false);
}

}  // namespace Orvale
