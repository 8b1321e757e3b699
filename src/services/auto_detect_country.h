#pragma once

#include <functional>
#include <string>

#include "engine/core/per_run.h"
#include "terms/country_use_languages.h"

namespace Orvale {

// Finds out in which country the player is. A web service tells this by his IP address. If the settings of
// the servers name no such service, the country stays unknown.
class AutoDetectCountry {
public:
    static constexpr const char* kNoCountry = "ZZ";

    // Runs at the start of the game. Asks as soon as there is a network, and stores the country in DSystem.
    static void StartGetCountryCode();
    // Whether the player is in South Korea. There the game shows no blood, or colours it differently.
    static bool IsKR() { return *AutoCountryUseLanguages == CountryUseLanguages::KR; }

    // Asks the service once more, and stores nothing. Only the ranking of the short-time event uses this.
    // `onEnd` gets a code such as "DE", or "ZZ" if the country is unknown.
    static void GetCountryCode(std::function<void(const std::string& code)> onEnd);

    // KR when the service has answered "KR", and None for every other country.
    static inline engine::PerRun<CountryUseLanguages> AutoCountryUseLanguages;
    // Whether the request of StartGetCountryCode has ended, with or without a country. Only tests read this.
    static inline engine::PerRun<bool> completedGetCountryCode;
};

}  // namespace Orvale
