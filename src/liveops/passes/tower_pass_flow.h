#pragma once

#include "liveops/passes/pass_flow.h"

namespace Orvale {

// Introduces the tower's pass, once the player has passed the first floor that it pays for.
class TowerPassFlow : public PassFlow {
    DESCRIBED(PassFlow)
public:
    static FirstTimeFlag FirstShow;
    TowerPassFlow();

private:
    bool GatesHold() override;
    engine::Routine<> Steps() override;
};

}  // namespace Orvale
