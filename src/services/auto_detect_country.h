#pragma once

namespace Orvale {

// Where the player is. The country is not looked up yet.
class AutoDetectCountry {
public:
    static void StartGetCountryCode() {}
    static bool IsKR() { return false; }  // gore is not shown there
};

}  // namespace Orvale
