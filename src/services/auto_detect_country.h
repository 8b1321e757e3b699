#pragma once

#include <string>

#include "engine/core/per_run.h"

namespace Orvale {

// Where the player is. The country is not looked up yet.
class AutoDetectCountry {
public:
    static void StartGetCountryCode() {}
    static bool IsKR() { return *countryCode == "KR"; }  // gore is not shown there

    static inline engine::PerRun<std::string> countryCode;
};

}  // namespace Orvale
