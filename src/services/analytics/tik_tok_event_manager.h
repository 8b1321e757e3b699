#pragma once

#include <string>

namespace Orvale {

// Tells the short-video network, which shows ads for the game, what the game earns with ads and purchases.
class TikTokEventManager {
public:
    // Starts the connection once in a run. Does nothing if the settings of the servers (docs/server.md) have
    // no id and secret for this network.
    static void Init();
    static bool IsInitialized();  // whether the network has answered; until then nothing is reported

    // `format` is "REWARDED", or "INTER" for an ad between battles.
    static void TrackAdRevenue(const std::string& network, double revenue, const std::string& format);
    // `receipt` is the JSON from the platform's store.
    static void TrackPurchase(const std::string& product, const std::string& receipt);
};

}  // namespace Orvale
