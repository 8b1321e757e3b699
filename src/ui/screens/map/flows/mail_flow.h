#pragma once

#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// Introduces the mail. This flow belongs to the mail button of the top bar, and not to an icon on the map.
class MailFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    // Players who began with a version without mail are never introduced to it.
    static FirstTimeFlag FirstShow;
    MailFlow();

private:
    bool GatesHold() override;
    engine::Routine<> Steps() override;
};

}  // namespace Orvale
