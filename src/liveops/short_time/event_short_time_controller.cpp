#include "liveops/short_time/event_short_time_controller.h"
#include "config/config_manager.h"
#include "config/tables/liveops/config_est_spin_machine.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "meta/boxes/box_gacha_manager.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(EventShortTimeController, CurMyState)

void EventShortTimeController::OnBackUGUI(ViewLayerType layer) { GUIManager::instance()->BackHandle(layer); }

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

bool EventShortTimeController::HaveFreeSpinFeature() {
    constexpr int kFormWithFreeSpins = 1;
    return Instance && Instance->EventForm == kFormWithFreeSpins;
}

bool EventShortTimeController::SpinAvailable() {
    constexpr int kFormWithMachine = 3;
    if (!IsInSpecialSpace()) return false;
    const auto& user = *DSystem::instance()->userData;
    if (Instance->EventForm != kFormWithMachine) return user.EST_WheelTicket > 0;
    const auto* levels = ConfigManager::instance()->ConfigESTSpinMachineLevel();
    const auto* level = levels ? levels->GetConfigByMachineLevel(user.EST_spinMachineLevel) : nullptr;
    return level && user.EST_coin > level->SpinCost;
}

}  // namespace Orvale
