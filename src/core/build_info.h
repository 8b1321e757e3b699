#pragma once

#include <string_view>

namespace Orvale {

// The version and the settings of this build.
struct BuildInfo {
    // The server from which content is downloaded: host and path, ending in "/". If this is empty, the
    // address in the server settings applies.
    static const std::string_view CdnServer;
    static constexpr int BuildNumber = 247019267;
    static constexpr std::string_view BuildVersion = "1.47.1";
    // The app with which the player can share his screenshots.
    static constexpr std::string_view SocialAppPackage = "com.example.social";

    static const std::string_view BuildFlavor;  // "live" for players; also "uat", "beta" and "dev"
    // Every cheat, and the bot that plays by itself, must ask this first.
    static bool AllowsCheats() { return BuildFlavor != "live"; }
};

}  // namespace Orvale
