#pragma once

#include <string_view>

namespace Orvale {

// What this build is.
struct BuildInfo {
    static const std::string_view CdnServer;  // of the content: host and path, ending in "/"
    static constexpr int BuildNumber = 247019267;
    static constexpr std::string_view BuildVersion = "1.47.1";
    static constexpr std::string_view SocialAppPackage = "com.example.social";  // to which pictures go

    static const std::string_view BuildFlavor;  // "live" for players; also "uat", "beta" and "dev"
    // The one gate before every cheat and the bot.
    static bool AllowsCheats() { return BuildFlavor != "live"; }
};

}  // namespace Orvale
