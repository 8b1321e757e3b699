#include "meta/farm/farm_mode_flow.h"

#include "meta/farm/farm_mode_manager.h"
#include "ui/screens/map/control_map_view.h"

namespace Orvale {

DESCRIBE(FarmModeFlow)

FarmModeFlow::FarmModeFlow()
    : IconFlow({.unlock = "Battle_FarmMode",
                .measure = Measure::HighestWon,
                .firstShow = &FirstShow,
                .priority = TutorialPriority::FarmUnlock,
                .text = 102277,
                .track = "FARMMODE_UNLOCK",
                .firstDownload = &FirstDownload,
                .content = "FarmMode"}) {}

std::vector<std::string> FarmModeFlow::GetListBundleToDownload() {
    return FarmModeManager::GetSceneToDownload().All();
}

void FarmModeFlow::ShowIcon(bool isUnlocked) {
    const auto& map = ControlMapView::instance();
    IconFlow::ShowIcon(map ? map->unlockFarm |= isUnlocked : isUnlocked);
}

bool FarmModeFlow::IsContentReady() const { return FarmModeManager::GetSceneToDownload().HaveCome(); }

}  // namespace Orvale
