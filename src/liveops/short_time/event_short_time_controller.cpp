#include "liveops/short_time/event_short_time_controller.h"

namespace Orvale {

DESCRIBE(EventShortTimeController, CurMyState)

bool EventShortTimeController::IsInSpecialSpace() {
    return !ForceNormalSpace && Instance && Instance->CurMyState == MyState::InSpecialSpaceEvent;
}

}  // namespace Orvale
