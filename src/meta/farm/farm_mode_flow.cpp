#include "meta/farm/farm_mode_flow.h"

#include "meta/farm/farm_mode_manager.h"
#include "ui/screens/map/control_map_view.h"

namespace Orvale {

DESCRIBE(FarmModeFlow)

namespace {
constexpr int kCarHasBrokenDownText = 102277;  // what the guide says about the hijack
}

FarmModeFlow::FarmModeFlow()
    // IconFlow::Row explains these fields.
    : IconFlow({.unlock = "Battle_FarmMode",
                .measure = Measure::HighestWon,
                .firstShow = &FirstShow,
                .priority = TutorialPriority::FarmUnlock,
                .text = kCarHasBrokenDownText,
                .track = "FARMMODE_UNLOCK",
                .firstDownload = &FirstDownload,
                .content = "FarmMode"}) {}

std::vector<std::string> FarmModeFlow::GetListBundleToDownload() {
    return FarmModeManager::GetSceneToDownload().All();
}

// Once the icon is visible, it stays until the map is closed, even if `isUnlocked` becomes false.
void FarmModeFlow::ShowIcon(bool isUnlocked) {
    const auto& map = ControlMapView::instance();
    if (!map) return IconFlow::ShowIcon(isUnlocked);
    map->unlockFarm |= isUnlocked;
    IconFlow::ShowIcon(map->unlockFarm);
}

bool FarmModeFlow::IsContentReady() const { return FarmModeManager::GetSceneToDownload().HaveCome(); }

}  // namespace Orvale
