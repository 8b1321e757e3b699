#pragma once

#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// When the player has beaten the Blood Queen, the last boss, the guide congratulates him. Other introductions
// point at an icon; this one only says a text.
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
