#pragma once

#include <string>
#include <string_view>

namespace Orvale::DUtil {

// Creates the id by which servers know this installation of the game. The id differs in each run, but the
// save of a new player takes it over and keeps it.
struct UDID {
    static std::string deviceUniqueID();  // stays the same until the run ends
    static void computeDeviceUniqueID();  // replaces the id by a new one

    static std::string GenUserID();    // a new random id, which nobody can guess
    static std::string GetUniqueID();  // the time and a random number: "-65A1B2C3-1F4A2B"
    // The hardware address of the first network card, written with digits and letters. Without a card the
    // text is empty.
    static std::string GetMacAddress();
    static std::string_view GetPlatform() { return ""; }  // not in use
};

}  // namespace Orvale::DUtil
