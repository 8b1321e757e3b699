#include "liveops/short_time/event_short_time_controller.h"
#include "meta/boxes/box_gacha_manager.h"

namespace Orvale {

DESCRIBE(EventShortTimeController, CurMyState)

bool EventShortTimeController::IsInSpecialSpace() {
    return !ForceNormalSpace && Instance && Instance->CurMyState == MyState::InSpecialSpaceEvent;
}

int EventShortTimeController::GetSpinnerMultipliedCardCount(int cardCount) {
    return BoxGachaManager::GetMultipliedCardCount(cardCount, BoxGachaManager::PlayerGachaLevel.Get(), true);
}

// No event has recorded the level at its start yet.
int EventShortTimeController::GetMilestoneRewardMultipliedCardCount(int cardCount) {
    return BoxGachaManager::GetMultipliedCardCount(cardCount, 1, false);
}

}  // namespace Orvale
