#pragma once

#include <functional>
#include <string>

#include "engine/core/describe.h"
#include "engine/services/service.h"

namespace engine {

DESCRIBED_ENUM(PurchaseOutcome, int, Bought = 0, Cancelled = 1, Failed = 2)

// Sells for real money. Locally nothing is charged, and each purchase ends as `outcome` says.
class Store : public Service<Store> {
    DESCRIBED_RECORD()
public:
    virtual void Connect() { isConnected = true; }
    virtual void Buy(const std::string& product, std::function<void(PurchaseOutcome)> onEnd);

    PurchaseOutcome outcome = PurchaseOutcome::Bought;
    bool isConnected = false;
};

}  // namespace engine
