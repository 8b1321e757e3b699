#pragma once

#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// A word from the guide to who has beaten the last boss. It points at nothing.
class BloodQueenFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static inline FirstTimeFlag FirstShow{"first_time_blood_queen"};
    BloodQueenFlow();

private:
    bool GatesHold() override;
    engine::Routine<> Steps() override;
};

}  // namespace Orvale
