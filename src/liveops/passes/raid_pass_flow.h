#pragma once

#include "liveops/passes/pass_flow.h"

namespace Orvale {

// Introduces the raid's season pass, once the player knows the raid's room.
class RaidPassFlow : public PassFlow {
    DESCRIBED(PassFlow)
public:
    static FirstTimeFlag FirstShow;
    RaidPassFlow();

private:
    bool GatesHold() override;
    engine::Routine<> Steps() override;
};

}  // namespace Orvale
