#include "meta/boosters/supply_box_flow.h"

#include "meta/boosters/supply_box.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_node.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/map/control_point_map_2d_ctrl.h"

namespace Orvale {

DESCRIBE(SupplyBoxFlow, supplyBoxAppear_Type)

SupplyBoxFlow::SupplyBoxFlow()
    : IconFlow({.unlock = "Buff",  // the supplies in ConfigIconOnMapUI
                .measure = Measure::HighestWon,
                .hidesIcon = false,
                .firstShow = &FirstShow,
                .priority = TutorialPriority::SupplyBox,
                .text = 101808,  // what the guide says
                .track = kTrack}) {}

// The supply box has two introductions: this one points at the icon, and the second one begins inside the
// panel. If the first one took place in an earlier run of the game, the second one is cancelled.
void SupplyBoxFlow::UpdateActive() {
    if (!FirstShow.Get() && !*wasQueuedInThisRun) SupplyBox::FirstShow.Set(false);
    IconFlow::UpdateActive();
}

// The badges beside the icon show which boosters work, so the text below the icon stays empty.
void SupplyBoxFlow::OnFrame() {
    if (Point()) Point()->ShowReadOut("");
}

void SupplyBoxFlow::RunTutorial() {
    wasQueuedInThisRun = true;
    IconFlow::RunTutorial();
}

engine::Routine<> SupplyBoxFlow::Steps() {
    co_await WaitWorldMap();
    co_await Say(row.text);
    co_await Track(1);
    co_await QuickTutorial::ShowNode(IconNode(row.highlight), /*onWorldMap=*/true);
    co_await Track(2);
}

engine::Routine<> SupplyBoxFlow::WaitWorldMap() {
    *QuickTutorial::Log = "Supply Box wait world map";
    co_await QuickTutorial::WaitForPlayer([] { return GuiManager::instance()->CheckOnWorldMap(); });
}

}  // namespace Orvale
