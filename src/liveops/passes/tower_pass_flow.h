#pragma once

#include "liveops/passes/pass_flow.h"

namespace Orvale {

// Introduces the tower pass, after the player has won the first floor for which this pass has rewards.
class TowerPassFlow : public PassFlow {
    DESCRIBED(PassFlow)
public:
    static FirstTimeFlag FirstShow;  // true until the pass has been introduced
    TowerPassFlow();

private:
    bool GatesHold() override;  // whether the introduction may begin
    engine::Routine<> Steps() override;
};

}  // namespace Orvale
