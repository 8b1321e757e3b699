#pragma once

#include <string>

#include "engine/services/store.h"

namespace Orvale {

// Tells analytics and the advertising networks how purchases with real money end.
class PurchaseReports {
public:
    static void Granted(const engine::StoreOrder& order);  // the player has his goods
    // The store has refused the purchase.
    static void Refused(const std::string& sku, const std::string& reason);
    // The purchase failed before the store was asked for it. Two events report this: `reason` is for the one
    // about the player's first purchase (see First), and `detail` for the one about every failure.
    static void NotAsked(const std::string& sku, const std::string& reason, const std::string& detail);
    // Reports the first purchase that the player has ever tried. Further calls do nothing. An empty reason
    // means that the purchase succeeded.
    static void First(const std::string& sku, const std::string& reasonOfFailure);
};

}  // namespace Orvale
