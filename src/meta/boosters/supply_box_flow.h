#pragma once

#include "engine/core/per_run.h"
#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

DESCRIBED_ENUM(SupplyBoxAppear_Type, int, BeginSession = 0, PlayTime5m = 1, Lose2 = 2)

// Points at the supply box once. The map itself shows and hides its icon.
class SupplyBoxFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static constexpr const char* kTrack = "SUPPLY_BOX";
    static inline FirstTimeFlag FirstShow{"first_time_unlock_supply_box"};

    SupplyBoxFlow();
    void UpdateActive() override;

    SupplyBoxAppear_Type supplyBoxAppear_Type = SupplyBoxAppear_Type::BeginSession;  // for analytics

private:
    void OnFrame() override;
    void RunTutorial() override;
    engine::Routine<> Steps() override;
    static engine::Routine<> WaitWorldMap();  // the icon is always in view, so the map stays where it is

    static inline engine::PerRun<bool> wasQueuedInThisRun;
};

}  // namespace Orvale
