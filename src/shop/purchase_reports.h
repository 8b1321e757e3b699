#pragma once

#include <string>

#include "engine/services/store.h"

namespace Orvale {

// What analytics and the advertisers hear of purchases.
class PurchaseReports {
public:
    static void Granted(const engine::StoreOrder& order);
    static void Refused(const std::string& sku, const std::string& reason);  // by the store
    static void NotAsked(const std::string& sku, const std::string& reason, const std::string& detail);
    // The player's first try at all; it succeeded when there is no reason.
    static void First(const std::string& sku, const std::string& reasonOfFailure);
};

}  // namespace Orvale
