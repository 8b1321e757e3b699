#pragma once

#include <string>

namespace Orvale {

// Tells the short-video network, which advertises the game, of ads that paid and of purchases.
class TikTokEventManager {
public:
    static void Init();  // once a run, and only with an app there: docs/server.md
    static bool IsInitialized();

    static void TrackAdRevenue(const std::string& network, double revenue, const std::string& format);
    // With the receipt of the platform's store.
    static void TrackPurchase(const std::string& product, const std::string& receipt);
};

}  // namespace Orvale
