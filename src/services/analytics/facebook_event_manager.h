#pragma once

#include <optional>
#include <string>

#include "core/singleton.h"
#include "engine/services/analytics.h"

namespace Orvale {

// Tells the social network, which shows ads for the game, when somebody plays and how much money he brings
// in.
class FacebookEventManager : public Singleton<FacebookEventManager> {
public:
    using Parameters = engine::Analytics::Settings;

    ~FacebookEventManager();
    void Init();  // runs when the game loads for the first time

    // ---- Until Init has reached the network, these functions send nothing.

    // `valueToSum` is a number that the network can add up over all events.
    void LogEvent(const std::string& name, std::optional<float> valueToSum = {}, Parameters parameters = {});
    // With `isAdRevenue`, `price` is what an ad has earned, and `product` is the ad's unit. These are small
    // amounts, so they are collected and sent when they have reached 0.2 dollars.
    void LogPurchase(const std::string& price, const std::string& currency, const std::string& product,
                     bool isAdRevenue);

private:
    bool isFBLogin = false;  // whether the network can take events; not a login of the player
};

}  // namespace Orvale
