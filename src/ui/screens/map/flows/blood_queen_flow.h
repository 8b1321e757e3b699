#pragma once

#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// A word from the guide to who has beaten the last boss. It points at nothing.
class BloodQueenFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static FirstTimeFlag FirstShow;  // who has long gone on doesn't need it
    BloodQueenFlow();

private:
    engine::Routine<> Steps() override;
};

}  // namespace Orvale
