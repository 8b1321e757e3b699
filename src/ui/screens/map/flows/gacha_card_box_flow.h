#pragma once

#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// Introduces card boxes: leads from the store's icon to a free box, and lets the player open it.
class GachaCardBoxFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static inline FirstTimeFlag FirstShow{"first_time_unlock_gacha_card_box"};
    GachaCardBoxFlow();

private:
    bool GatesHold() override;
    void RunTutorial() override;
    engine::Routine<> MoreSteps() override;
};

}  // namespace Orvale
