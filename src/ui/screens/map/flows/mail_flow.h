#pragma once

#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// On the top bar's mail button.
class MailFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static FirstTimeFlag FirstShow;  // players from before there was mail don't need it
    MailFlow();

private:
    bool GatesHold() override;
    engine::Routine<> Steps() override;
};

}  // namespace Orvale
