#pragma once

#include <optional>
#include <string>

#include "core/singleton.h"
#include "engine/services/analytics.h"

namespace Orvale {

// Tells the social network, which advertises the game, when it is played and what it earns.
class FacebookEventManager : public Singleton<FacebookEventManager> {
public:
    using Parameters = engine::Analytics::Settings;

    ~FacebookEventManager();
    void Init();  // in the first load

    // Both are dropped until the network has answered.
    void LogEvent(const std::string& name, std::optional<float> valueToSum = {}, Parameters parameters = {});
    // Ads earn little at a time, so their revenue is told in sums of 0.2 and more.
    void LogPurchase(const std::string& price, const std::string& currency, const std::string& product,
                     bool isAdRevenue);

private:
    bool isFBLogin = false;
};

}  // namespace Orvale
