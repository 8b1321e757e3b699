#pragma once

#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// Leads into the encyclopedia, through its list, and to the first entry's gold.
class ZombieCategoryFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static inline FirstTimeFlag FirstShow{"first_time_zombie_category"};
    ZombieCategoryFlow();

private:
    engine::Routine<> MoreSteps() override;
    static engine::Routine<> WaitShowZombieCategory();
};

}  // namespace Orvale
