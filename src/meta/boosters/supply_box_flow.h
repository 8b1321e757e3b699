#pragma once

#include "engine/core/per_run.h"
#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// Why the supplies have become available. Nothing sets another value than BeginSession.
DESCRIBED_ENUM(SupplyBoxAppear_Type, int, BeginSession = 0, PlayTime5m = 1, Lose2 = 2)

// Introduces the icon of the supply box to the player, once. An IconFlow usually also hides its icon until
// the feature is unlocked. This icon is hidden by ControlMapView instead.
class SupplyBoxFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static constexpr const char* kTrack = "SUPPLY_BOX";  // the introduction's name for analytics
    static inline FirstTimeFlag FirstShow{"first_time_unlock_supply_box"};  // true until the introduction

    SupplyBoxFlow();
    void UpdateActive() override;

    SupplyBoxAppear_Type supplyBoxAppear_Type = SupplyBoxAppear_Type::BeginSession;  // for analytics

private:
    void OnFrame() override;
    void RunTutorial() override;
    engine::Routine<> Steps() override;
    // Replaces the function of IconFlow, which also slides the map: this icon is always in view.
    static engine::Routine<> WaitWorldMap();

    // Whether this run of the game has begun the introduction.
    static inline engine::PerRun<bool> wasQueuedInThisRun;
};

}  // namespace Orvale
