#pragma once

#include <functional>
#include <string>

#include "engine/core/per_run.h"
#include "terms/country_use_languages.h"

namespace Orvale {

// Where the player is, as a service on the web tells by his address. Without such a service nobody asks.
class AutoDetectCountry {
public:
    static constexpr const char* kNoCountry = "ZZ";

    static void StartGetCountryCode();  // once a run, as soon as there is a network
    static bool IsKR() {
        return *AutoCountryUseLanguages == CountryUseLanguages::KR;
    }  // gore is not shown there

    // For leaderboards: asks again, and writes nothing down. `onEnd` gets the code, or "ZZ".
    static void GetCountryCode(std::function<void(const std::string& code)> onEnd);

    static inline engine::PerRun<CountryUseLanguages> AutoCountryUseLanguages;
    static inline engine::PerRun<bool> completedGetCountryCode;
};

}  // namespace Orvale
