#pragma once

#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// The introduction of the bestiary. The guide lets the player open it, scrolls once through the list, and
// lets him select the first enemy and claim the gold for him.
class ZombieCategoryFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    // True until the introduction has begun.
    static inline FirstTimeFlag FirstShow{"first_time_zombie_category"};
    ZombieCategoryFlow();

private:
    engine::Routine<> MoreSteps() override;  // the steps that follow when the player has opened the bestiary
    static engine::Routine<> WaitShowZombieCategory();
};

}  // namespace Orvale
