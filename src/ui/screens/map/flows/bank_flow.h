#pragma once

#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// The store is always there and needs no introduction; backups carry the flag.
class BankFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static inline FirstTimeFlag FirstShow{"first_time_unlock_bank"};
    BankFlow() : IconFlow({}) {}
    void UpdateActive() override {}
};

}  // namespace Orvale
