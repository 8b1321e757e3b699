#pragma once

#include <string>
#include <string_view>

namespace Orvale::DUtil {

// The id by which servers know this install. A new player's record takes it over and keeps it.
struct UDID {
    static std::string deviceUniqueID();  // the same for the whole run
    static void computeDeviceUniqueID();  // another one from now on

    static std::string GenUserID();      // that nobody can guess
    static std::string GetUniqueID();    // "-65A1B2C3-1F4A2B"
    static std::string GetMacAddress();  // of the first network card; empty without one
    static std::string_view GetPlatform() { return ""; }
};

}  // namespace Orvale::DUtil
