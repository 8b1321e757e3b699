#pragma once

#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// Introduces the raid's season pass, once the player knows the raid's room.
class RaidPassFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static FirstTimeFlag FirstShow;  // without its key: whether the first tier's reward is still to be had
    RaidPassFlow();

private:
    int UnlockValue() const override;
    bool GatesHold() override;
    engine::Routine<> Steps() override;
};

}  // namespace Orvale
