#pragma once

#include "liveops/passes/pass_flow.h"

namespace Orvale {

// Introduces the raid pass, after the guide has shown the player the screen of the daily raid.
class RaidPassFlow : public PassFlow {
    DESCRIBED(PassFlow)
public:
    static FirstTimeFlag FirstShow;  // true until the pass has been introduced
    RaidPassFlow();

private:
    bool GatesHold() override;  // whether the introduction may begin
    engine::Routine<> Steps() override;
};

}  // namespace Orvale
