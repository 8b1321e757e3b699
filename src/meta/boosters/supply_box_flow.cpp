#include "meta/boosters/supply_box_flow.h"

#include "meta/boosters/supply_box.h"

namespace Orvale {

DESCRIBE(SupplyBoxFlow, supplyBoxAppear_Type)

SupplyBoxFlow::SupplyBoxFlow()
    : IconFlow({.unlock = "Buff",
                .measure = Measure::HighestWon,
                .hidesIcon = false,
                .firstShow = &FirstShow,
                .priority = TutorialPriority::SupplyBox,
                .text = 101808,
                .track = kTrack}) {}

// Who was led here in an earlier run gets no lesson inside.
void SupplyBoxFlow::UpdateActive() {
    if (!FirstShow.Get() && !*wasQueuedInThisRun) SupplyBox::FirstShow.SetForThisRun(false);
    IconFlow::UpdateActive();
}

void SupplyBoxFlow::RunTutorial() {
    wasQueuedInThisRun = true;
    IconFlow::RunTutorial();
}

}  // namespace Orvale
