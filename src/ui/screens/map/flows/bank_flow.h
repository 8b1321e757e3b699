#pragma once

#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// The store's icon is always shown, and nothing introduces it. This class exists only for its flag, which
// backups of the save still contain.
class BankFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static inline FirstTimeFlag FirstShow{"first_time_unlock_bank"};
    BankFlow() : IconFlow({}) {}
    void UpdateActive() override {}
};

}  // namespace Orvale
